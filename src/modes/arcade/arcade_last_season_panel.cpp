/*
 * Shows the ranking and rank rewards of the previous season and claims the player's reward.
 * Entering the tab loads the season if staleAt_ has passed, and Draw works from the copy in
 * lastSeason_. A claim changes arcade.state->seasonRewardState, from which the badge and the state
 * of the claim button are derived.
 */
#include "modes/arcade/arcade_last_season_panel.h"

#include "assets/sounds.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/arcade.h"
#include "data/records/answers/ranking.h"
#include "data/records/api.h"
#include "data/rules/season_rules.h"
#include "engine/ui/binder.h"
#include "modes/arcade/arcade_rank_reward.h"
#include "modes/arcade/arcade_ranking.h"
#include "session/net/request.h"
#include "store/families/arcade.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/ranking_list.h"
#include "ui/popups/rank_reward_popup.h"

using DataHandler::arcade;
using LocalizationText::GetText;

void ArcadeLastSeasonPanel::Bind(Binder& bind) {
    bind.Part("sheet/last/ranking", ranking_);
    bind.Part("sheet/last/detail/bands", rankRewards_);
    bind.Part("sheet/last/detail/claim", claim_);
    BindTap(bind, "ClaimRank", [this] { Claim(); });
}

bool ArcadeLastSeasonPanel::HasBadge() const {
    return arcade.state->seasonRewardState == SeasonRules::Claimable;
}

void ArcadeLastSeasonPanel::Enter(eMoveType) {
    // Enter doesn't wait for the answer. Until it arrives, Draw works with the previous
    // lastSeason_, or with an empty one at first.
    if (TimeUtils::Now() >= staleAt_) Fetch();
}

Routine ArcadeLastSeasonPanel::Fetch() {
    Request request(screen_);
    auto answer = co_await request.Send(Api::LastArcadeSeason);
    // These checks must come before the move below. If one fails, lastSeason_ and staleAt_ stay as
    // they were, so entering the tab again repeats the request.
    if (!answer || !answer->myRank || answer->rankReward.empty()) co_return;
    lastSeason_ = std::move(*answer);
    staleAt_ = ArcadeRanking::StaleAt();
    request.Finish();
    screen_.Refresh();
}

Routine ArcadeLastSeasonPanel::Claim() {
    Request request(screen_);
    const auto answer = co_await request.Send(Api::ClaimArcadeRank, {});
    // An answer without playCurrency doesn't count as a claim: the state is unchanged and no popup
    // opens.
    if (!answer || !answer->playCurrency) co_return;
    // The badge and the button depend on this state, so it must change before the screen is
    // refreshed.
    arcade.state->seasonRewardState = SeasonRules::Claimed;
    request.Finish();
    RankRewardPopup::Open(GetText("all_rankrew"), answer->rank, answer->rewards);
    Sounds::PlayInterface(SoundName::GetGoods);
    screen_.Refresh();
}

void ArcadeLastSeasonPanel::Draw() {
    const dRankB player = lastSeason_.myRank.value_or(dRankB());
    // The player's own entry is passed only if a rank is known. Before the first load, the list
    // gets nullopt and false.
    ranking_->Show(ArcadeRanking::Entries(lastSeason_.topRank),
                   lastSeason_.myRank ? std::optional(ArcadeRanking::OwnEntry(player)) : std::nullopt,
                   lastSeason_.myRank.has_value());
    const dRankRew* playersRow =
        SeasonRules::FindRankReward(lastSeason_.rankReward, player.rank, lastSeason_.totalRank);
    // Draw can run many times, and without this each run would add the same lines again.
    rankRewards_->Clear();
    // row must stay a reference: the player's band is recognized by its address, which a copy
    // wouldn't share.
    for (const dRankRew& row : lastSeason_.rankReward)
        rankRewards_->AddLine("ArcadeRankReward").Get<ArcadeRankReward>()->Show(row, &row == playersRow);
    const bool claimed = arcade.state->seasonRewardState == SeasonRules::Claimed;
    claim_->SetVerb(claimed ? "all_comp" : "all_get");
    claim_->SetPrice();
    claim_->SetBadge(HasBadge());
    // Without a claimable reward the button is locked, with a text that depends on whether the
    // reward was claimed or there was none.
    if (!HasBadge()) claim_->SetLockReason(GetText(claimed ? "all_comp" : "quest_none"));
}
