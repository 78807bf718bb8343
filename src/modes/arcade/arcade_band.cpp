/*
 * Fills one cell with a band's ranks and the first of its rewards. The background tells the
 * player's own band from the others.
 */
#include "modes/arcade/arcade_band.h"

#include "core/localization_text.h"
#include "data/records/ranking.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(ArcadeBand)

void ArcadeBand::Bind(Binder& bind) {
    bind.Part("", back_);
    bind.Part("label", ranks_);
    bind.Part("reward", reward_);
}

void ArcadeBand::Show(const dRankRew& band, bool own) {
    // Ranks 4 to 10 give "4–10". A band with a single rank, or one measured in percent, shows
    // maxRank alone.
    std::string ranks = std::to_string(band.maxRank);
    if (!band.isPercent && band.minRank < band.maxRank) ranks = std::to_string(band.minRank) + "–" + ranks;
    back_->SetSprite(own ? "ui/cellSelected" : "ui/cell");
    ranks_->SetText(
        Text::Format(LocalizationText::GetText(band.isPercent ? "rank_share" : "all_rankvalue"), ranks));
    if (!band.rewards.empty()) reward_->SetData(band.rewards.front());
}
