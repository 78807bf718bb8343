/*
 * Loads the last season from the server, shows its ranking and reward bands, and lets the player
 * claim a reward. Enter starts Fetch if the data is out of date, Fetch stores the answer in
 * season_, and Draw reads it from there. Badge, Claim and Draw share
 * arcade.play->seasonRewardState, which tells whether a reward still waits.
 */
#include "modes/arcade/arcade_last_panel.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/arcade.h"
#include "data/records/answers/ranking.h"
#include "data/records/api.h"
#include "data/rules/season_rules.h"
#include "engine/ui/binder.h"
#include "modes/arcade/arcade_band.h"
#include "modes/arcade/arcade_texts.h"
#include "session/net/request.h"
#include "store/families/arcade.h"
#include "store/rows.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/season_plate.h"
#include "ui/popups/rank_reward_popup.h"

using DataHandler::arcade;
using LocalizationText::GetText;

namespace {

constexpr double GoodForMinutes = 5;

}  // namespace

void ArcadeLastPanel::Bind(Binder& bind) {
    bind.Part("sheet/last/ranking", ranking_);
    bind.Parts("sheet/last/detail/bands", bands_);
    bind.Part("sheet/last/detail/claim", claim_);
    OnTap(bind, "ClaimRank", [this] { Claim(); });
}

bool ArcadeLastPanel::Badge() const {
    return arcade.play->seasonRewardState == SeasonRules::Waits;
}

void ArcadeLastPanel::Enter(eMoveType) {
    // Only a complete answer moves staleAt_, so after a failed load the next visit to the tab
    // tries again.
    if (TimeUtils::Now() >= staleAt_) Fetch();
}

Routine ArcadeLastPanel::Fetch() {
    Request request(screen_);
    auto answer = co_await request.Send(Api::LastArcadeSeason);
    // An answer without the player's rank or without bands is dropped, and season_ keeps its
    // previous content.
    if (!answer || !answer->myRank || answer->rankReward.empty()) co_return;
    season_ = std::move(*answer);
    // The data is reused for 5 minutes at most. If SeasonPlate::NextTurn() is 2 minutes away, it
    // is reused for only 2.
    staleAt_ = std::min(TimeUtils::Now().AddMinutes(GoodForMinutes), SeasonPlate::NextTurn());
    request.Finish();
    screen_.Refresh();
}

Routine ArcadeLastPanel::Claim() {
    Request request(screen_);
    const auto answer = co_await request.Send(Api::ClaimArcadeRank, {});
    if (!answer) co_return;
    // Set only once the server has answered, and before the Refresh below, so that the screen is
    // refreshed with the new state.
    arcade.play->seasonRewardState = SeasonRules::Taken;
    request.Finish();
    RankRewardPopup::Open(GetText("all_rankrew"), answer->rank, answer->rewards);
    Sounds::PlayInterface(SoundName::GetGoods);
    screen_.Refresh();
}

void ArcadeLastPanel::Draw() {
    // Fetch accepts no answer without myRank, so the default is needed only until the first load.
    // The list then gets no entry for the player.
    const dRankB player = season_.myRank.value_or(dRankB());
    ranking_->Show(ArcadeTexts::Entries(season_.topRank),
                   season_.myRank ? std::optional(ArcadeTexts::Entry(player)) : std::nullopt,
                   season_.myRank.has_value());
    const dRankRew* playersBand = SeasonRules::BandOf(season_.rankReward, player.rank, season_.totalRank);
    // With 5 cells and 3 bands, the last 2 cells get no band and are hidden.
    for (int n = 0; ArcadeBand * cell : bands_) {
        const dRankRew* band = RowAt(season_.rankReward, n++);
        cell->object->SetActive(band != nullptr);
        // This compares addresses, so it relies on BandOf returning a pointer into
        // season_.rankReward.
        if (band) cell->Show(*band, band == playersBand);
    }
    const bool claimed = arcade.play->seasonRewardState == SeasonRules::Taken;
    claim_->SetVerb(claimed ? "all_comp" : "all_get");
    claim_->Offer();
    claim_->SetBadge(Badge());
    // The reason tells a reward that was already taken from one that never existed.
    if (!Badge()) claim_->Refuse(GetText(claimed ? "all_comp" : "quest_none"));
}
