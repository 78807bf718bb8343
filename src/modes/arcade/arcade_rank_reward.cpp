/*
 * Fills one line of a reward list: the range of ranks as text, the goods that ParseReward makes of
 * the row's rewards, and a background that sets off the line with the player's own rank.
 */
#include "modes/arcade/arcade_rank_reward.h"

#include "core/format_string.h"
#include "data/records/ranking.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_grid.h"

REGISTER_COMPONENT(ArcadeRankReward)

void ArcadeRankReward::Bind(Binder& bind) {
    bind.Part("", background_);
    bind.Part("label", ranks_);
    bind.Part("rewards", rewards_);
}

void ArcadeRankReward::Show(const dRankRew& row, bool hasPlayer) {
    background_->SetSprite(hasPlayer ? "ui/cellSelected" : "ui/cell");
    ranks_->SetText(FormatString::TextRanks(row.minRank, row.maxRank, row.isPercent));
    rewards_->Show(nGoods::ParseReward(row.rewards));
}
