/*
 * Draws the arena's lobby from the store: the player's tier with its bonuses, his points, the
 * ticket price of a duel and the ranking. Draw sets the whole tab anew and leaves the bonuses and
 * the ranking to two helpers. The switch for automatic duels is the exception: its state lives in
 * the widget, where the screen reads it with IsAutoNextOn and resets it with TurnOffAutoNext.
 */
#include "modes/arena/arena_lobby_panel.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "modes/arena/arena_texts.h"
#include "store/families/arena.h"
#include "store/families/player.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/ranking_list.h"
#include "ui/plan/tier_badge.h"

using DataHandler::arena;
using DataHandler::PlayData;
using LocalizationText::GetText;

namespace {

RankEntry EntryOf(const dRank& row) {
    return {.rank = row.rank,
            .player = PlayerSummary::Of(row.userCode, row.playerName, row.playerIcon, row.playerLv),
            .points = ArenaTexts::PointsText(row.point),
            .tier = row.tier,
            .outfit = row.costumeView,
            .weapon = row.weaponView};
}

}  // namespace

void ArenaLobbyPanel::Bind(Binder& bind) {
    const std::string detail = "sheet/lobby/detail/";
    bind.Part("sheet/lobby/ranking", ranking_);
    bind.Part(detail + "badge", emblem_);
    bind.Part(detail + "tierName", tierName_);
    bind.Part(detail + "points", points_);
    bind.Part(detail + "lines", lines_);
    bind.Part(detail + "autoNext", autoNext_);
    bind.Part(detail + "enter", enter_);
    autoNext_->onChange = [](bool) { ButtonSound::Play(); };
}

bool ArenaLobbyPanel::IsAutoNextOn() const {
    return autoNext_->IsOn();
}

void ArenaLobbyPanel::TurnOffAutoNext() {
    autoNext_->Set(false, false);
}

void ArenaLobbyPanel::Draw() {
    // Tiers count from 1, so a player whose record still says 0 is shown in the lowest one.
    // GetPvpTier below takes an index from 0: tier 1 reads index 0, and without this lower bound
    // tier 0 would ask for index -1.
    const int tier = std::max(arena.playerRank->tier, 1);
    emblem_->Show(tier);
    tierName_->SetText(ArenaTexts::TierName(tier));
    points_->SetText(ArenaTexts::PointsText(arena.state->point));
    DrawBonuses(DataHandler::GetPvpTier(tier - 1));
    enter_->SetPrice({GoodsType::ArenaTicket, 0, 1});
    // The price alone names the cost of one ticket; the lock tells the player why he cannot start
    // without any.
    if (arena.state->ticket == 0) enter_->SetLockReason(GetText("dungeon_no_ticket"));
    DrawRanking();
}

void ArenaLobbyPanel::DrawBonuses(const dPvpTier& tier) {
    lines_->Clear();
    // The heading appears only if at least one bonus follows, so a tier without bonuses leaves no
    // empty section.
    if (std::ranges::any_of(tier.abilityType, [](auto type) { return type != eEffectType::None; }))
        lines_->AddSeparator().AddHeading("pvp_effect");
    // Types and values belong together by index, so unused slots are skipped here and not removed
    // beforehand.
    for (size_t index = 0; index < tier.abilityType.size(); ++index)
        if (tier.abilityType[index] != eEffectType::None)
            lines_->AddEffect(tier.abilityType[index], tier.abilityValue[index]);
}

void ArenaLobbyPanel::DrawRanking() {
    std::vector<RankEntry> ranks;
    for (const dRank& row : arena.ranks) ranks.push_back(EntryOf(row));
    // This is a copy, so the corrections below change the shown entry and not the record in the
    // store.
    dRank player = *arena.playerRank;  // Its name, icon and level may be outdated.
    player.userCode = PlayData->userCode;
    player.playerName = PlayData->playerName;
    player.playerIcon = PlayData->playerIcon;
    player.playerLv = PlayData->playerLv;
    // The stale time keeps its default value until a ranking is loaded, so a later time means that
    // there is one. An empty list would not tell, as a loaded ranking can be empty too.
    const bool isLoaded = arena.ranksStaleAt > DateTime();
    ranking_->Show(std::move(ranks), EntryOf(player), isLoaded);
}
