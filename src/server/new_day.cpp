#include "server/new_day.h"

#include "data/rules/event_rules.h"
#include "data/rules/game_calendar.h"
#include "data/rules/guild_rules.h"
#include "server/features/arcade.h"
#include "server/features/guild/activities.h"
#include "server/features/passes.h"
#include "server/features/shop.h"
#include "server/goods.h"
#include "server/new_player.h"
#include "server/tables/master_tables.h"

namespace {

void BeginWeek(nPlayData& play) {
    cPvpPlay& arena = *play.playPvp;
    arena.weeklyTry = arena.weeklyClear = arena.weeklyFail = arena.rewardWeekly = 0;
}

}  // namespace

bool BeginDay(Player& player, const MasterTables& tables, DateTime now) {
    const DateTime before = player.day, today = GameCalendar::Day(now);
    if (before >= today) return false;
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
    if (play.playQuestEventAttend->day < EventRules::ChallengeDays) play.playQuestEventAttend->day++;
    play.playQuestEventAttend->attendAt = now;
    GuildActivities::BeginDay(play, now);
    GuildRules::BeginRaidDay(player.raid, now, GameCalendar::Day(now, 1));
    Shop::ForgetOldPurchases(play, now);
    Passes::ForgetOld(play, tables);
    if (before < GameCalendar::Week(now)) {
        BeginWeek(play);
        Arcade::BeginWeek(*play.playArcade, before, now);
    }
    return true;
}
