/*
 * Carries a player over from the last day on which he was seen to the current one. BeginDay first
 * corrects dates that lie ahead, then has EndLastDay mail what was left unclaimed, and only then
 * resets counters and refills tickets, since the reset destroys what the mails are computed from.
 * Tries left over from the old day are noted in `triesLeft`, from which UseLastDaysTry later takes
 * them.
 */
#include "server/new_day.h"

#include "data/rules/event_rules.h"
#include "data/rules/game_calendar.h"
#include "data/rules/guild_rules.h"
#include "server/features/arcade.h"
#include "server/features/arena.h"
#include "server/features/attendance.h"
#include "server/features/dungeons.h"
#include "server/features/events.h"
#include "server/features/guild/activities.h"
#include "server/features/mail.h"
#include "server/features/passes.h"
#include "server/features/quests.h"
#include "server/features/shop.h"
#include "server/goods.h"
#include "server/move_dates_back.h"
#include "server/new_player.h"
#include "server/tables/master_tables.h"

namespace {

void EndLastDay(Call& call) {
    Player& player = call.player();
    const DateTime lastDay = player.day;
    // True if at least one week has begun since the last day, however many were missed.
    if (lastDay < GameCalendar::WeekStart(call.now)) {
        Mail::SendUnclaimed(call, "pvp_title", Arena::BeginWeek(call));
        Mail::SendUnclaimed(call, "arcade_title", Arcade::BeginWeek(call, lastDay));
    }
    // Stand-ins get no mails. For them, the calls above only begin the week.
    if (call.card.standIn) return;
    // Unclaimed rewards follow the tables of the day on which they were earned.
    const MasterTables& tables = call.tables.AtDate(lastDay);
    // The copy is set to the last second of the old day, 23:59:59 if days begin at midnight, so
    // that quests and guild activities are judged as of then. The mails still go out through
    // `call`, with the real time.
    Call lastDayCall = call;
    lastDayCall.now = GameCalendar::DayStart(lastDay, 1).AddSeconds(-1);
    Mail::SendUnclaimed(call, "quest_title", Quests::CollectUnclaimed(lastDayCall));
    Mail::SendUnclaimed(call, "mail_from_guild", GuildActivities::CollectUnclaimed(lastDayCall));
    Mail::SendUnclaimed(call, "attend_title",
                        Attendance::CollectUnclaimed(player.play, tables, lastDay, call.now));
    Mail::SendUnclaimed(call, "event6", Events::CollectUnclaimed(player, tables, call.now));
    Mail::SendUnclaimed(call, "pass_title", Passes::CollectUnclaimed(player.play, tables, call.now));
}

}  // namespace

bool BeginDay(Call& call) {
    Player& player = call.player();
    const MasterTables& tables = call.tables;
    const DateTime now = call.now, today = GameCalendar::DayStart(now);
    const bool moved = MoveDatesBack(call);  // The server's clock may have been ahead.
    if (player.day == today) return moved;
    // A default date means that the player has had no day yet, so there is nothing to settle.
    if (player.day != DateTime()) EndLastDay(call);
    // Must come after EndLastDay, which reads the old day, and before CompletePlayer, which
    // replaces the state of an ended event only once the day has begun.
    player.day = today;
    CompletePlayer(player, tables, now);
    nPlayData& play = player.play;
    play.playRecordDaily = cDailyRecord{};
    player.summonAdsToday.clear();
    for (const Dungeons::Kind& dungeon : Dungeons::Kinds()) {
        cPlayerDungeonInfo& record = *(play.*dungeon.play);
        record.dailyTry = record.dailyClear = record.dailyFail = 0;
    }
    for (auto& quest : *play.playQuestDaily) quest.cond = quest.limitCnt = 0;
    player.triesLeft.clear();
    // Tops tickets up to the daily count instead of adding to them. With a count of 3, a player
    // who holds 1 gets 2 and keeps a try; one who holds 5 keeps them and gets neither.
    for (auto& tickets : tables.ServerData().daily) {
        const BigInt held = HeldAmount(player, tickets.rewardType, tickets.rewardId);
        if (held > tickets.rewardCount) continue;
        if (held.Sign() > 0) player.triesLeft.push_back(tickets.rewardType);
        Grant(player, tickets.rewardType, tickets.rewardId, tickets.rewardCount - held);
    }
    // None stands for Horde Night. The remaining entries must be read before the next line refills
    // them.
    if (play.playHordeNight->joinCnt > 0) player.triesLeft.push_back(GoodsType::None);
    play.playHordeNight->joinCnt = tables.Data().constData->HordeNightEnterCount;
    if (play.playQuestEventAttend->day < EventRules::ChallengeDays) play.playQuestEventAttend->day++;
    play.playQuestEventAttend->attendAt = now;
    GuildActivities::BeginDay(play, now);
    GuildRules::AddDailyRaidTickets(player.raid, now, GameCalendar::DayStart(now, 1));
    Shop::ResetOldPurchases(play, now);
    // Safe to delete only now, as EndLastDay has mailed their unclaimed rewards.
    Passes::DeleteOld(play, tables);
    return true;
}

// The time is checked first, so a late call leaves the list alone. Erasing the entry makes a
// second call for the same type return false.
bool UseLastDaysTry(Player& player, int ticketType, DateTime now) {
    constexpr int longestFightInMinutes = 10;
    return now < player.day.AddMinutes(longestFightInMinutes) && std::erase(player.triesLeft, ticketType) > 0;
}
