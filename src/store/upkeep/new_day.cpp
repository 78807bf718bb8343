#include "store/upkeep/new_day.h"

#include "core/time_utils.h"
#include "data/records/play_data.h"
#include "data/records/system_data.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/night.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "store/families/shop.h"

namespace DataHandler {

namespace {

// Keeps the rows that a new month has replaced, because screens may refer to them until they are redrawn.
struct ReplacedEvents {
    OrderedMap<int, dEvent> rows;
    std::vector<dBanner> banners;
    std::vector<dAttend> boards;
} replacedEvents;

}  // namespace

bool BeginNewDay() {
    const DateTime today = TimeUtils::Today().Date();
    if (today <= player.day) return false;
    player.day = today;
    CheckAllAchievements();  // What was done today may have earned a title.
    PlayerDailyRecord->ResetRecord();
    ResetDailyDungeonCounts();
    RefreshBanners();
    ResetPass();
    ResetShop();
    ResetGuild();
    ResetDailyQuest();
    RefreshHordeNightEnterCount();
    MarkCountersChanged();
    return true;
}

void ApplyDailyRefills(const nPlayData& server) {
    const auto refill = [](auto& state, const auto& answer) {
        if (answer) state->ticket = answer->ticket;
    };
    refill(dungeons.goldVault.state, server.playDgGold);
    refill(dungeons.stoneQuarry.state, server.playDgReinStone);
    refill(dungeons.petMeadow.state, server.playDgPet);
    refill(dungeons.boltFactory.state, server.playDgAwakenStone);
    refill(dungeons.maskTemple.state, server.playDgRelic);
    // In the arena and the arcade, a new week resets more than tickets.
    if (server.playPvp) {
        // The server may not know yet which loadout the player has chosen last.
        const int loadout = arena.state->useTotalPreset;
        SetPvpState(*server.playPvp);
        arena.state->useTotalPreset = loadout;
    }
    if (server.playArcade) SetArcadeState(server.playArcade);
    if (server.playHordeNight) SetHordeNightState(server.playHordeNight);
    if (server.playQuestEventAttend) SetEventQuestAttendance(*server.playQuestEventAttend);
    if (server.playAttend) SetAttendStates(*server.playAttend);
    SetMailCount(server.mailCount);  // Rewards that weren't claimed in time arrive by mail.
    Changes::Report(Change::Currency);
}

bool HasEndedEvents() {
    for (const auto& [id, event] : events.rows)
        if (GetEventEnd(event) <= TimeUtils::Now()) return true;
    return false;
}

void ApplyNewEvents(const nSystemData& tables, const nPlayData& server) {
    const auto renew = [](CoinEvent& event, const auto& row, const auto& play) {
        if (row) event.row = *row;
        if (play && play->sid != event.state->sid) event.state = *play;
    };
    renew(events.trade, NumberRewards(tables.sysEventTrade), server.playEventTrade);
    renew(events.raise, tables.sysEventRaise, server.playEventRaise);
    renew(events.roulette, NumberRewards(tables.sysEventRoulette), server.playEventRoulette);
    if (tables.sysEvent) {
        replacedEvents.rows = std::exchange(events.rows, {});
        LoadEventTable(*tables.sysEvent);
    }
    if (tables.sysBanner) {
        replacedEvents.banners = std::move(events.banners);
        LoadBannerTable(*tables.sysBanner);
    }
    if (tables.sysAttend) {
        replacedEvents.boards = std::move(events.giftBoards);
        LoadGiftBoardTable(*tables.sysAttend);
    }
    if (tables.sysPass)
        for (const dPass& pass : *tables.sysPass)
            if (pass.passType == PassType::Event && !GetPassById(pass.id)) LoadPassTable({pass});
    SetPassStates({});  // Calculates the player's progress in the new pass.
    if (tables.sysShop && server.playShop) {
        LoadShopTable(*tables.sysShop);
        SetShopStates(*server.playShop);
    }
    MarkHoldingsChanged();
    Changes::Report(Change::Events);
}

}  // namespace DataHandler
