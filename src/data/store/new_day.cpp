/*
 * Moves the store on to a new day and to new events while the game stays open. BeginNewDay resets
 * what this device can reset alone; TakeDayRefills then adds what the server tells. EventsAreOver
 * says when the events have run out, and TakeNewEvents puts the next ones in their place.
 */
#include "data/store/new_day.h"

#include "core/time_utils.h"
#include "data/records/play_data.h"
#include "data/records/system_data.h"
#include "data/store/changes.h"
#include "data/store/conditions.h"
#include "data/store/dungeons.h"
#include "data/store/events.h"
#include "data/store/guild.h"
#include "data/store/night.h"
#include "data/store/passes.h"
#include "data/store/player.h"
#include "data/store/pvp.h"
#include "data/store/quests.h"
#include "data/store/saving.h"
#include "data/store/shop.h"

namespace DataHandler {

bool BeginNewDay() {
    const DateTime today = TimeUtils::Today().Date();
    // Compares whole days. A clock that was set back gives an earlier day and resets nothing.
    if (today <= player.day) return false;
    player.day = today;
    PlayerDailyRecord->ResetRecord();
    ResetDungeonDay();
    RefreshBanners();
    ResetPass();
    ResetShop();
    ResetGuild();
    ResetDailyQuest();
    RefreshHordeNightEnterCount();
    NoteCount();
    return true;
}

void TakeDayRefills(const nPlayData& server) {
    // Only the tickets are copied: the rest of the held record may be ahead of the server's. A
    // dungeon the server doesn't mention is left alone.
    const auto refill = [](auto& held, const auto& told) {
        if (told) held->ticket = told->ticket;
    };
    refill(dungeons.gold.play, server.playDgGold);
    refill(dungeons.reinStone.play, server.playDgReinStone);
    refill(dungeons.pet.play, server.playDgPet);
    refill(dungeons.awakenStone.play, server.playDgAwakenStone);
    refill(dungeons.relic.play, server.playDgRelic);
    if (server.playPvp) UpdatePvpPlay(*server.playPvp);  // whole: a week may have begun
    if (server.playQuestEventAttend) LoadEventQuestAttendance(*server.playQuestEventAttend);
    if (server.playAttend) LoadPlayAttend(*server.playAttend);
    Changes::Report(Change::Currency);
}

bool EventsAreOver() {
    // One ended event is enough; with no events at all the answer is no.
    for (const auto& [id, event] : events.rows)
        if (GetEventEnd(event) <= TimeUtils::Now()) return true;
    return false;
}

void TakeNewEvents(const nSystemData& tables, const nPlayData& server) {
    const auto renew = [](CoinEvent& event, const auto& row, const auto& play) {
        if (row) event.row = *row;
        // The player's record is replaced only if it belongs to another event. Within the same
        // one, the held progress may be newer than the server's.
        if (play && play->sid != event.play->sid) event.play = *play;
    };
    renew(events.trade, tables.sysEventTrade, server.playEventTrade);
    renew(events.raise, tables.sysEventRaise, server.playEventRaise);
    renew(events.roulette, tables.sysEventRoulette, server.playEventRoulette);
    if (tables.sysEvent) {
        // Emptied first, or the events that are over would stay among the new ones.
        events.rows.Clear();
        LoadEvents(*tables.sysEvent);
    }
    if (tables.sysBanner) LoadBanners(*tables.sysBanner);
    if (tables.sysAttend) LoadAttendBoards(*tables.sysAttend);
    // Passes already known are left out, because LoadPass would set their taken levels back to 0.
    if (tables.sysPass)
        for (const dPass& pass : *tables.sysPass)
            if (pass.passType == PassType::Event && !GetPassById(pass.id)) LoadPass({pass});
    LoadPassPlay({});  // the new one may show how far the player is
    // Both or neither: the table brings fresh rows, and the player's record has to be put on them
    // afterwards.
    if (tables.sysShop && server.playShop) {
        LoadShop(*tables.sysShop);
        LoadShopPlay(*server.playShop);
    }
    NoteChange();
    Changes::Report(Change::Events);
}

}  // namespace DataHandler
