#include "store/upkeep/new_day.h"

#include "core/time_utils.h"
#include "data/records/play_data.h"
#include "data/records/system_data.h"
#include "data/rules/game_calendar.h"
#include "store/changes.h"
#include "store/families/arcade.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/guild.h"
#include "store/families/mail.h"
#include "store/families/night.h"
#include "store/families/passes.h"
#include "store/families/player.h"
#include "store/families/pvp.h"
#include "store/families/quests.h"
#include "store/families/shop.h"

namespace DataHandler {

namespace {

// Keeps the rows that a new month has replaced, because screens may refer to them until they are redrawn.
struct LastEvents {
    OrderedMap<int, dEvent> rows;
    std::vector<dBanner> banners;
    std::vector<dAttend> boards;
} lastEvents;

// Returns whether two dates lie in the same week or month.
bool SamePeriod(DateTime (*period)(DateTime now, int steps), DateTime first, DateTime second) {
    constexpr int noon = 12;
    return period(first.AddHours(noon), 0) == period(second.AddHours(noon), 0);
}

}  // namespace

NewTimes BeginNewDay() {
    const DateTime today = TimeUtils::Today().Date(), before = player.day;
    if (today <= before) return {};
    player.day = today;
    CheckAllAchievements();  // Counts what was done yesterday.
    PlayerDailyRecord->ResetRecord();
    ResetDungeonDay();
    RefreshBanners();
    ResetPass();
    ResetShop();
    ResetGuild();
    ResetDailyQuest();
    RefreshHordeNightEnterCount();
    NoteCount();
    return {.day = true,
            .week = !SamePeriod(GameCalendar::Week, before, today),
            .month = !SamePeriod(GameCalendar::Month, before, today)};
}

void TakeDayRefills(const nPlayData& server) {
    const auto refill = [](auto& state, const auto& answer) {
        if (answer) state->ticket = answer->ticket;
    };
    refill(dungeons.gold.play, server.playDgGold);
    refill(dungeons.reinStone.play, server.playDgReinStone);
    refill(dungeons.pet.play, server.playDgPet);
    refill(dungeons.awakenStone.play, server.playDgAwakenStone);
    refill(dungeons.relic.play, server.playDgRelic);
    // A new week resets more than tickets.
    if (server.playPvp) {
        const int set = pvp.play->useTotalPreset;
        UpdatePvpPlay(*server.playPvp);
        pvp.play->useTotalPreset = set;
    }
    if (server.playArcade) LoadArcadePlay(server.playArcade);
    if (server.playHordeNight) LoadPlayHordeNight(server.playHordeNight);
    if (server.playQuestEventAttend) LoadEventQuestAttendance(*server.playQuestEventAttend);
    if (server.playAttend) LoadPlayAttend(*server.playAttend);
    SetMailCount(server.mailCount);  // Rewards that weren't claimed in time arrive by mail.
    Changes::Report(Change::Currency);
}

bool EventsAreOver() {
    for (const auto& [id, event] : events.rows)
        if (GetEventEnd(event) <= TimeUtils::Now()) return true;
    return false;
}

void TakeNewEvents(const nSystemData& tables, const nPlayData& server) {
    const auto renew = [](CoinEvent& event, const auto& row, const auto& play) {
        if (row) event.row = *row;
        if (play && play->sid != event.play->sid) event.play = *play;
    };
    renew(events.trade, tables.sysEventTrade, server.playEventTrade);
    renew(events.raise, tables.sysEventRaise, server.playEventRaise);
    renew(events.roulette, tables.sysEventRoulette, server.playEventRoulette);
    if (tables.sysEvent) {
        lastEvents.rows = std::exchange(events.rows, {});
        LoadEvents(*tables.sysEvent);
    }
    if (tables.sysBanner) {
        lastEvents.banners = std::move(events.banners);
        LoadBanners(*tables.sysBanner);
    }
    if (tables.sysAttend) {
        lastEvents.boards = std::move(events.attendBoards);
        LoadAttendBoards(*tables.sysAttend);
    }
    if (tables.sysPass)
        for (const dPass& pass : *tables.sysPass)
            if (pass.passType == PassType::Event && !GetPassById(pass.id)) LoadPass({pass});
    LoadPassPlay({});  // Calculates the player's progress in the new pass.
    if (tables.sysShop && server.playShop) {
        LoadShop(*tables.sysShop);
        LoadShopPlay(*server.playShop);
    }
    NoteChange();
    Changes::Report(Change::Events);
}

}  // namespace DataHandler
