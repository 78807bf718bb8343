#include "data/store/new_day.h"

#include "core/time_utils.h"
#include "data/records/play_data.h"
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
    const auto refill = [](auto& held, const auto& told) {
        if (told) held->ticket = told->ticket;
    };
    refill(dungeons.gold.play, server.playDgGold);
    refill(dungeons.reinStone.play, server.playDgReinStone);
    refill(dungeons.pet.play, server.playDgPet);
    refill(dungeons.awakenStone.play, server.playDgAwakenStone);
    refill(dungeons.relic.play, server.playDgRelic);
    refill(pvp.play, server.playPvp);
    if (server.playQuestEventAttend) LoadEventQuestAttendance(*server.playQuestEventAttend);
    Changes::Report(Change::Currency);
}

}  // namespace DataHandler
