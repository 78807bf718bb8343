/*
 * Runs the guilds' weekly raid season. HandleResult turns a battle report into points, which are
 * added up per member in raid_points and per guild in raid_totals; the current rankings are
 * computed from these. When a season is over, Seasons::EndIfDue copies the standings to
 * raid_results and gives the members their final places. The last season's rankings and
 * ClaimSeasonReward read only these saved results, so they find nothing until EndIfDue has run. A
 * season is kept for one more season so that rewards can be claimed; after that, EndIfDue mails
 * what is left and deletes it.
 */
#include "server/features/guild/raid.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/records/answers/guild.h"
#include "data/records/answers/ranking.h"
#include "data/records/currency.h"
#include "data/rules/game_calendar.h"
#include "data/rules/season_rules.h"
#include "data/rules/stepped_health.h"
#include "server/answers.h"
#include "server/features/guild/guild_records.h"
#include "server/features/mail.h"
#include "server/loadout_index.h"
#include "server/player_store.h"
#include "server/tables/master_tables.h"

namespace {

// Limits the lists of the current and of the last season; the total numbers of guilds are counted
// separately.
constexpr int ShownGuilds = 50;
// The most that a raid's report can claim, in case it is forged: the damage's digits, and the boss's steps.
constexpr int MaxDamageDigits = 200;
// StepReached adds 1 to the broken steps, so the highest step that can earn points is 10,000.
constexpr int MaxBrokenSteps = 9'999;

constexpr int ThisSeason = 1;  // In requests; 0 is the last season.

// Seasons are named by the start of their week. Once this week's season is over, next week's counts as the
// current one, though nobody can raid before Monday.
DateTime Season(DateTime now) {
    // The second argument moves the result by whole weeks. On a Sunday after the season's end,
    // Season gives the coming Monday and LastSeason the Monday of the week that is ending. When
    // the new week starts, both still give the same dates, so keys in the tables stay valid across
    // the change.
    return GameCalendar::WeekStart(now, SeasonRules::IsOver(now) ? 1 : 0);
}
// Is one week before Season at any time. A season that has just ended therefore becomes the last
// one at once, and its rewards don't have to wait for Monday.
DateTime LastSeason(DateTime now) {
    return GameCalendar::WeekStart(now, SeasonRules::IsOver(now) ? 0 : -1);
}

// Makes a ranking from rows of guild, emblem, color, name, level and points. The first row gets rank 1.
std::vector<dGuildRank> MakeRankRows(const std::vector<Database::Row>& rows) {
    // Ranks come from the position alone, so the rows must be sorted and must start with the best
    // guild. Guilds with equal points still get different ranks.
    std::vector<dGuildRank> ranked;
    for (const Database::Row& row : rows) {
        const auto number = [&row](size_t column) { return int(row.Number(column)); };
        dGuildRank& guild = ranked.emplace_back();
        guild.rank = int(ranked.size());
        guild.guildId = number(0);
        guild.icon = number(1);
        guild.color = number(2);
        guild.name = row.Text(3);
        guild.lv = number(4);
        guild.point = number(5);
    }
    return ranked;
}

// Returns the guilds that have fought in a season, the best first. Equal ones are ranked by who had the
// points first.
std::vector<dGuildRank> Standings(const Call& call, int server, DateTime season, int limit) {
    // `last_at` is when a guild last got points, which is when it reached its present sum; the
    // earlier one wins a tie. The join leaves out guilds that no longer exist. `limit` can be -1
    // for all guilds.
    auto standings = MakeRankRows(call.database.Run(
        R"(SELECT guild, icon, color, name, exp, points FROM raid_totals JOIN guilds ON guilds.id = guild
           WHERE season = ? AND raid_totals.server = ? ORDER BY points DESC, last_at, guild LIMIT ?)",
        {season.Ticks(), server, limit}));
    // The query returns the experience in place of the level.
    for (dGuildRank& guild : standings) guild.lv = GuildRecords::LevelForExp(call, guild.lv);
    return standings;
}

// Returns the guild's row in the current season; its rank is 0 before its first fight.
dGuildRank StandingOf(const Call& call, int guild) {
    dGuildRank standing(GuildRecords::Guild(call, guild));
    // The rank is 1 plus the number of guilds ahead. The rows are compared field by field, with
    // the points negated so that more points come first. This must stay the same order as in
    // Standings, or a guild would see another rank here than in the list. With 300 points at
    // 10:00, guilds with 500 points and with 300 points at 9:00 are ahead, but one with 300 points
    // at 11:00 isn't, so the rank is 3.
    const auto rows = call.database.Run(
        R"(SELECT points, 1 + (SELECT COUNT(*) FROM raid_totals
                               WHERE season = own.season AND server = own.server
                                     AND (-points, last_at, guild) < (-own.points, own.last_at, own.guild))
           FROM raid_totals AS own WHERE season = ? AND guild = ?)",
        {Season(call.now).Ticks(), guild});
    if (rows.empty()) return standing;
    standing.point = int(rows[0].Number(0));
    standing.rank = int(rows[0].Number(1));
    return standing;
}

// A placeholder can't stand for a table's name, so it is put into the text; callers pass literals.
// COUNT returns a row even if nothing matches, so `rows[0]` exists.
int GuildCount(const Call& call, const char* table, DateTime season, int server) {
    const auto rows =
        call.database.Run(fmt::format("SELECT COUNT(*) FROM {} WHERE season = ? AND server = ?", table),
                          {season.Ticks(), server});
    return int(rows[0].Number(0));
}

// Returns the members who have fought for the guild and are still in it, the best first.
std::vector<int64_t> Fighters(const Call& call, int guild, DateTime season) {
    // The join needs both the guild and the player to match, so whoever left or changed guilds
    // drops out. The points he earned stay in the guild's total.
    std::vector<int64_t> fighters;
    for (const auto& row : call.database.Run(
             R"(SELECT player
                FROM raid_points JOIN guild_members USING (guild, player)
                WHERE season = ? AND guild = ?
                ORDER BY points DESC, last_at, player)",
             {season.Ticks(), guild}))
        fighters.push_back(row.Number(0));
    return fighters;
}

// EndIfDue calls this inside a transaction, once per server for a season without results. The
// name, emblem and level are copied, so the last season's ranking stays as it was even if a guild
// changes later.
void SaveResults(const Call& call, int server, DateTime season) {
    constexpr int noLimit = -1;
    for (const dGuildRank& row : Standings(call, server, season, noLimit)) {
        call.database.Run(
            "INSERT INTO raid_results (season, server, guild, rank, points, name, icon, color, level) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
            {season.Ticks(), server, row.guildId, row.rank, row.point, row.name, row.icon, row.color,
             row.lv});
        // Members get their places from 1. Players who left before this point get none, and
        // without a final place there is no reward.
        int rank = 0;
        for (const int64_t player : Fighters(call, row.guildId, season))
            call.database.Run(
                "UPDATE raid_points SET final_place = ? WHERE season = ? AND guild = ? AND player = ?",
                {++rank, season.Ticks(), row.guildId, player});
    }
}

// The caller's result in the last season.
struct SeasonResult {
    // The guild he was in when the results were saved, which needn't be his present one.
    int guild = 0;
    int memberRank = 0;  // The caller's rank among the guild's members.
    bool claimed = false;
};

std::optional<SeasonResult> ResultOfCaller(const Call& call) {
    // A player who changed guilds during the season can have several rows. Only the one for the
    // guild he was in at the end has a final place, so the condition selects a single row.
    const auto rows = call.database.Run(
        R"(SELECT guild, final_place, claimed FROM raid_points
           WHERE player = ? AND season = ? AND final_place > 0)",
        {call.card.player, LastSeason(call.now).Ticks()});
    if (rows.empty()) return {};
    return SeasonResult{int(rows[0].Number(0)), int(rows[0].Number(1)), rows[0].Number(2) != 0};
}

// Returns the best guilds of the last season.
std::vector<dGuildRank> Results(const Call& call) {
    // Unlike raid_totals, these rows hold the level itself, so it needs no conversion from
    // experience. As they are sorted from rank 1, the numbers that MakeRankRows assigns agree with
    // the saved ranks.
    return MakeRankRows(call.database.Run(
        R"(SELECT guild, icon, color, name, level, points FROM raid_results
           WHERE season = ? AND server = ? ORDER BY rank LIMIT ?)",
        {LastSeason(call.now).Ticks(), call.server, ShownGuilds}));
}

// Returns the guild's rank in the last season, or 0.
int GuildRankOf(const Call& call, int guild) {
    const auto rows = call.database.Run("SELECT rank FROM raid_results WHERE season = ? AND guild = ?",
                                        {LastSeason(call.now).Ticks(), guild});
    return rows.empty() ? 0 : int(rows[0].Number(0));
}

// Returns the rewards of one member of a guild. `rankReward` is the row of the guild's rank.
const std::vector<nReward>& RewardsOf(const dGuildRankRew& rankReward, int memberRank) {
    // The suffix is the first rank of each group: places 1 to 3 get `rewards1`, 4 to 10
    // `rewards4`, and from 11 on `rewards11`. The result refers into `rankReward`, which must
    // outlive it.
    constexpr int lastBestRank = 3, lastGoodRank = 10;
    return memberRank <= lastBestRank   ? rankReward.rewards1
           : memberRank <= lastGoodRank ? rankReward.rewards4
                                        : rankReward.rewards11;
}

// Mails the unclaimed rewards of a season, before its results are deleted.
void MailUnclaimedRewards(const Call& call, DateTime season) {
    for (const auto& row : call.database.Run(
             R"(SELECT account, player_cards.server, player_cards.code, rank, final_place
                FROM raid_points JOIN raid_results USING (season, guild) JOIN player_cards USING (player)
                WHERE season = ? AND final_place > 0 AND claimed = 0 AND stand_in = 0)",
             {season.Ticks()})) {
        const PlayerKey key{row.Text(0), int(row.Number(1))};
        // Uses the guild's rank and the number of guilds on the player's server, just as
        // ClaimSeasonReward does, so the mail has what he could have claimed himself. The server
        // is the recipient's and not the caller's.
        const int guilds = GuildCount(call, "raid_results", season, key.server);
        const auto* rankReward =
            SeasonRules::FindRankReward(call.tables.ServerData().raidRanks, int(row.Number(3)), guilds);
        auto player = call.players.FindByCode(key.server, row.Text(2));
        if (!rankReward || !player) continue;
        Mail::Send(*player, "mail_from_guild", "mail_season", RewardsOf(*rankReward, int(row.Number(4))),
                   call.now);
        call.players.Save(key, *player);
    }
}

// Returns the reported step of the boss, from 1, but at most the last one that the reported damage can have
// reached.
int StepReached(const Call& call, const nBattleResultRequest& report) {
    // Applies the whole reported damage to a fresh boss to see how many steps it can break.
    std::vector<BigInt> steps;
    for (const dGuildSosStep& step : *call.tables.Data().sysGuildSosDiff) steps.push_back(step.hp);
    SteppedHealth boss(std::move(steps));
    boss.ApplyHit(report.totalDmg);
    // Being at step N means having broken N - 1 steps, so 1 is subtracted for the comparison and
    // added again. If a report claims step 12 but its damage breaks only 7 steps, the result is
    // min(11, 7, 9999) + 1 = 8. HandleResult must have refused steps below 1 and negative damage
    // before.
    return std::min({report.step - 1, boss.BrokenSteps(), MaxBrokenSteps}) + 1;
}

// Gives the guild and the caller the points for a raid that reached this step of the boss, from 1. Returns
// the points.
int AddPoints(const Call& call, int guild, int step) {
    // At 10 points per step, for instance, a raid that reached step 8 gives 80 points.
    const int points = step * call.tables.ServerData().guildGains.raidPoints;
    // The first raid of a season inserts the row, and later ones add to it. In the update,
    // `points` is the stored value and `excluded.points` the new one. `last_at` moves with each
    // raid, which the rankings need to settle ties.
    call.database.Run(
        R"(INSERT INTO raid_points (season, guild, player, points, tries, last_at) VALUES (?, ?, ?, ?, 1, ?)
           ON CONFLICT (season, guild, player) DO UPDATE
           SET points = points + excluded.points, tries = tries + 1, last_at = excluded.last_at)",
        {Season(call.now).Ticks(), guild, call.card.player, points, call.now.Ticks()});
    // The guild's total gets the same points and time as the member's row. It is kept separately,
    // so it doesn't shrink when a member leaves.
    call.database.Run(
        R"(INSERT INTO raid_totals (season, server, guild, points, last_at) VALUES (?, ?, ?, ?, ?)
           ON CONFLICT (season, guild) DO UPDATE
           SET points = points + excluded.points, last_at = excluded.last_at)",
        {Season(call.now).Ticks(), call.server, guild, points, call.now.Ticks()});
    return points;
}

}  // namespace

cGuildSosPlay Raid::CallerState(const Call& call) {
    // A copy, so the reward state that is worked out below goes into the answer without changing
    // the player's record.
    cGuildSosPlay play = call.player().raid;
    const auto result = ResultOfCaller(call);
    play.seasonRewardState = !result           ? SeasonRules::NoReward
                             : result->claimed ? SeasonRules::Claimed
                                               : SeasonRules::Claimable;
    return play;
}

cGuildSos Raid::GuildState(const Call& call, int guild) {
    const auto rows = call.database.Run("SELECT points FROM raid_totals WHERE season = ? AND guild = ?",
                                        {Season(call.now).Ticks(), guild});
    // A guild that hasn't fought in this season has no row yet and shows 0 points.
    return {rows.empty() ? 0 : int(rows[0].Number(0))};
}

Reply<nGuildSosResultReturn> Raid::HandleResult(Call& call, const nBattleResultRequest& report) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // A reference, unlike in CallerState, because the ticket and the points below must change the
    // player's record.
    cGuildSosPlay& play = call.player().raid;
    // After the end, Season already names next week's season, so points from a late report would
    // count for that one.
    if (SeasonRules::IsOver(call.now)) return eErrorCode::SEASON_OVER;
    if (play.ticket < 1) return eErrorCode::GUILD_NO_SOS;
    // StepReached relies on these limits. Nothing has been changed up to here, so a refused report
    // costs no ticket.
    if (!IsLoadoutIndex(report.totalPreset) || report.step < 1 || report.totalDmg.Sign() < 0 ||
        report.totalDmg.DigitCount() > MaxDamageDigits)
        return eErrorCode::INVALID_DATA;
    const int step = StepReached(call, report);
    const int points = AddPoints(call, membership->guild, step);
    play.ticket--;
    play.ticketUsed++;
    play.dailyPoint += points;
    play.totalPoint += points;
    play.useTotalPreset = report.totalPreset;
    call.play().playRecordDaily->guildSosJoin++;

    const GuildGains& gains = call.tables.ServerData().guildGains;
    // Has a fixed part and a part per step: with 100 coins and 5 per step, step 8 gives 100 + 8 *
    // 5 = 140.
    const std::vector<nGoods> rewards = {
        {GoodsType::Currency, Currency::GuildCoin, gains.raidCoins + step * gains.raidCoinsPerStep}};
    Grant(call.player(), rewards);
    auto answer = MakeAnswer<nGuildSosResultReturn>(call.player());
    // Both are read after the changes above, so the answer already includes this raid's points and
    // the spent ticket.
    answer.playGuildSos = CallerState(call);
    answer.guildSos = GuildState(call, membership->guild);
    answer.rewards = rewards;
    return answer;
}

Reply<nGuildRank> Raid::GuildRanking(Call& call) {
    const auto membership = GuildRecords::MembershipOf(call);
    if (!membership) return eErrorCode::GUILD_NO_GUILDJOINED;
    // Between a season's end and Monday this is next week's season, so the current list is empty
    // and the season that just ended is in the `Prev` fields.
    const DateTime season = Season(call.now);
    return nGuildRank{.rankReward = call.tables.ServerData().raidRanks,
                      .myRank = StandingOf(call, membership->guild),
                      .totalRank = GuildCount(call, "raid_totals", season, call.server),
                      .topRank = Standings(call, call.server, season, ShownGuilds),
                      .totalRankPrev = GuildCount(call, "raid_results", LastSeason(call.now), call.server),
                      .topRankPrev = Results(call)};
}

// Lists only members who have fought. The last season's list has those who were members at its end.
Reply<nGuildMemberRank> Raid::MemberRanking(Call& call, const nIdBuyCnt& request) {
    // The caller must be in some guild, but the list is for the guild in the request, which may be
    // another one on his server.
    if (!GuildRecords::MembershipOf(call)) return eErrorCode::GUILD_NO_GUILDJOINED;
    const bool isThisSeason = request.cnt == ThisSeason;
    nGuildMemberRank answer;
    // The LEFT JOIN keeps players who have left since, which the last season's list needs; their
    // role becomes 0. For the current season, `role IS NOT NULL` removes them again. No final
    // places have been given in a running season, so there the points decide the order, while the
    // last season follows its saved places.
    for (const auto& row : call.database.Run(
             fmt::format(R"(SELECT {}, points, tries, COALESCE(role, 0)
                            FROM raid_points JOIN player_cards USING (player)
                                 LEFT JOIN guild_members USING (guild, player)
                            WHERE season = ? AND guild = ? AND player_cards.server = ? AND {}
                            ORDER BY final_place, points DESC, last_at, player)",
                         PlayerCard::Columns, isThisSeason ? "role IS NOT NULL" : "final_place > 0"),
             {(isThisSeason ? Season(call.now) : LastSeason(call.now)).Ticks(), request.sid, call.server})) {
        // The columns of the player's card come first in the row, so column 0 here is the points,
        // 1 the tries and 2 the role.
        const auto number = [&row](size_t column) {
            return int(row.Number(PlayerCard::ColumnCount + column));
        };
        auto member = PlayerCard::FromRow(row).ToRecord<dGuildMemberRank>();
        // The member isn't in the list yet, so its size plus 1 is his rank.
        member.rank = int(answer.topRank.size()) + 1;
        member.point = number(0);
        member.joinCnt = number(1);
        member.auth = static_cast<eAuthentication>(number(2));
        answer.topRank.push_back(std::move(member));
    }
    return answer;
}

Reply<nRankRewGetReturn> Raid::ClaimSeasonReward(Call& call, const nIdCnt&) {
    if (!GuildRecords::MembershipOf(call)) return eErrorCode::GUILD_NO_GUILDJOINED;
    const auto result = ResultOfCaller(call);
    if (!result || result->claimed) return eErrorCode::UNABLE_REWARD;
    // Uses the guild of the saved result, so a player who has changed guilds since gets the reward
    // he earned in the old one.
    const int rank = GuildRankOf(call, result->guild);
    const int guilds = GuildCount(call, "raid_results", LastSeason(call.now), call.server);
    const dGuildRankRew* rankReward =
        SeasonRules::FindRankReward(call.tables.ServerData().raidRanks, rank, guilds);
    // Comes before the claim is recorded, so a refusal here doesn't use up the reward.
    if (!rankReward) return eErrorCode::UNABLE_REWARD;
    // CallerState and MailUnclaimedRewards read this mark too, so a claimed reward is neither
    // offered again nor mailed later.
    call.database.Run("UPDATE raid_points SET claimed = 1 WHERE season = ? AND guild = ? AND player = ?",
                      {LastSeason(call.now).Ticks(), result->guild, call.card.player});
    const std::vector<nReward>& rewards = RewardsOf(*rankReward, result->memberRank);
    Grant(call.player(), rewards);
    auto answer = MakeAnswer<nRankRewGetReturn>(call.player());
    answer.rank = rank;
    answer.rewards = nGoods::ParseReward(rewards);
    return answer;
}

// Tells whether points of real players remain from before the last season, which are the ones that
// EndIfDue deletes. It asks the database once per season and returns false from then on, so a
// caller must act on the first true.
bool Raid::Seasons::MustMailRewards(const Call& call) {
    const DateTime season = LastSeason(call.now);
    if (checkedSeason_ == season) return false;
    checkedSeason_ = season;
    const auto rows = call.database.Run(
        R"(SELECT 1 FROM raid_points JOIN player_cards USING (player)
           WHERE season < ? AND stand_in = 0 LIMIT 1)",
        {season.Ticks()});
    return !rows.empty();
}

// Several seasons have to be saved if there was no request about guilds for weeks.
void Raid::Seasons::EndIfDue(const Call& call) {
    const DateTime season = LastSeason(call.now);
    // Spares the queries below for the rest of the season. A new Seasons object runs them once
    // more, but seasons with saved results aren't saved again.
    if (endedSeason_ == season) return;
    // A season counts as saved as soon as raid_results has one row of it. If saving stopped
    // halfway without a transaction, the remaining guilds would never get their results.
    Database::Transaction transaction(call.database);
    const auto unsavedSeasons = call.database.Run(
        "SELECT DISTINCT season FROM raid_totals "
        "WHERE season <= ? AND season NOT IN (SELECT season FROM raid_results)",
        {season.Ticks()});
    // Seasons end on all servers at the same time, so whichever request comes first saves the
    // results for each of them.
    for (const auto& row : unsavedSeasons)
        for (int server = 1; server <= PlayerStore::MaxServerNumber; server++)
            SaveResults(call, server, DateTime(row.Number(0)));
    // Must follow the saving, because a season that was skipped for weeks gets its ranks and final
    // places only there. If the last three seasons are unsaved, all three are saved now, the older
    // two are mailed, and the latest can still be claimed.
    for (const auto& row :
         call.database.Run("SELECT DISTINCT season FROM raid_results WHERE season < ?", {season.Ticks()}))
        MailUnclaimedRewards(call, DateTime(row.Number(0)));
    // Comes after the mails, which are made from these rows. The last season itself stays for its
    // rankings and claims.
    for (const char* table : {"raid_results", "raid_points", "raid_totals"})
        call.database.Run(fmt::format("DELETE FROM {} WHERE season < ?", table), {season.Ticks()});
    transaction.Commit();
    // Set only after the commit, so that the next request tries again if something failed before.
    endedSeason_ = season;
}
