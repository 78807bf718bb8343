#include "server/new_day.h"

#include "data/rules/game_calendar.h"
#include "server/goods.h"
#include "server/new_player.h"
#include "server/tables/master_tables.h"

bool BeginDay(Player& player, const MasterTables& tables, DateTime now) {
    const DateTime today = GameCalendar::Day(now);
    if (player.day >= today) return false;
    player.day = today;
    Complete(player, tables, now);
    nPlayData& play = player.play;
    play.playRecordDaily = cDailyRecord{};
    player.summonAdsToday.clear();
    for (auto* dungeon : {&play.playDgGold, &play.playDgReinStone, &play.playDgPet, &play.playDgAwakenStone,
                          &play.playDgAwaken, &play.playDgRelic})
        (*dungeon)->dailyTry = (*dungeon)->dailyClear = (*dungeon)->dailyFail = 0;
    for (auto& quest : *play.playQuestDaily) quest.cond = quest.limitCnt = 0;
    for (auto& entry : tables.Own().daily) {
        const BigInt missing = entry.rewardCount - Held(player, entry.rewardType, entry.rewardId);
        if (missing.Sign() > 0) Grant(player, entry.rewardType, entry.rewardId, missing);
    }
    play.playHordeNight->joinCnt = tables.Data().constData->HordeNightEnterCount;
    constexpr int challengeDays = 7;
    if (play.playQuestEventAttend->day < challengeDays) play.playQuestEventAttend->day++;
    play.playQuestEventAttend->attendAt = now;
    return true;
}
