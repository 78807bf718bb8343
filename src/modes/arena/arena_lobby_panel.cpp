#include "modes/arena/arena_lobby_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "modes/arena/arena_texts.h"
#include "store/families/player.h"
#include "store/families/pvp.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/tier_badge.h"

using DataHandler::PlayData;
using DataHandler::pvp;
using LocalizationText::GetText;

namespace {

RankEntry EntryOf(const dRank& row) {
    return {.rank = row.rank,
            .who = RowFace::Of(row.userCode, row.playerName, row.playerIcon, row.playerLv),
            .points = ArenaTexts::Points(row.point),
            .tier = row.tier,
            .outfit = row.costumeView,
            .weapon = row.weaponView};
}

}  // namespace

void ArenaLobbyPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/lobby/detail/";
    bind.Part("sheet/lobby/ranking", ranking_);
    bind.Part(detail + "badge", badge_);
    bind.Part(detail + "tierName", tierName_);
    bind.Part(detail + "points", points_);
    bind.Part(detail + "gauge", way_);
    bind.Part(detail + "lines", lines_);
    bind.Part(detail + "duels", duels_);
    bind.Part(detail + "nextReward", nextReward_);
    bind.Part(detail + "autoNext", autoNext_);
    bind.Part(detail + "gains", gains_);
    bind.Part(detail + "enter", enter_);
    autoNext_->onChange = [](bool) { ButtonSound::Play(); };
}

bool ArenaLobbyPanel::GoesOn() const {
    return autoNext_->On();
}

void ArenaLobbyPanel::StopGoingOn() {
    autoNext_->Set(false, false);
}

void ArenaLobbyPanel::Draw() {
    const int tier = std::max(pvp.ownRank->tier, 1), last = int(pvp.tiers.size());
    const int next = std::min(tier + 1, last);
    badge_->Show(tier);
    tierName_->SetText(ArenaTexts::Tier(tier));
    points_->SetText(ArenaTexts::Points(pvp.play->point));
    ArenaTexts::ShowWay(*way_, pvp.play->point, tier);
    lines_->Clear().Value(GetText("pvp_effect"), next > tier ? ArenaTexts::Tier(next) : "", Ink::Faint,
                          Ink::Value);
    ArenaTexts::ListBonuses(*lines_, tier, next);
    DrawWeek();
    gains_->SetText(Text::Format(GetText("pvp_gains"), pvp.rules->pointClear, pvp.rules->pointFail));
    enter_->Offer({GoodsType::ArenaTicket, 0, 1});
    if (pvp.play->ticket == 0) enter_->Refuse(GetText("dungeon_no_ticket"));
    DrawRanking();
}

void ArenaLobbyPanel::DrawRanking() {
    std::vector<RankEntry> ranks;
    for (const dRank& row : pvp.ranks) ranks.push_back(EntryOf(row));
    dRank player = *pvp.ownRank;  // Empty until the ranking is loaded.
    player.userCode = PlayData->userCode;
    player.playerName = PlayData->playerName;
    player.playerIcon = PlayData->playerIcon;
    player.playerLv = PlayData->playerLv;
    ranking_->Show(std::move(ranks), EntryOf(player), pvp.ranksStaleAt > DateTime());
}

// Shows the next weekly reward, and how many of its duels are done.
void ArenaLobbyPanel::DrawWeek() {
    const int done = pvp.play->weeklyTry;
    const int next = std::min(pvp.play->availWeeklyIndex + 1, int(pvp.rewards.size()) - 1);
    const dPvpRew& row = DataHandler::GetPvpReward(next);
    duels_->SetCount(std::min(done, row.condValue), row.condValue, false);
    nextReward_->SetGoods(row.rewardType, row.rewardId, row.rewardCount);
    if (row.id <= pvp.play->rewardWeekly) nextReward_->SetClaimed();  // The last reward stays here.
}
