/*
 * Runs weekly seasons in which players are ranked by their best score. HandleResult checks a
 * report and passes it to SaveScore, which updates both the player's own record and the ranking of
 * the current week. Each week has a ranking of its own, found by the start of the week, so last
 * week's places can still be read while new scores come in. BeginWeek moves the player's reward
 * state on, and ClaimRankReward then pays for last week.
 */
#include "server/features/arcade.h"

#include <fmt/format.h>

#include "data/records/answers/arcade.h"
#include "data/records/answers/ranking.h"
#include "data/rules/game_calendar.h"
#include "data/rules/merged_goods.h"
#include "data/rules/season_rules.h"
#include "server/answers.h"
#include "server/features/mail.h"
#include "server/loadout_index.h"
#include "server/ranking.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int ShownRanks = 100;

bool IsOpen(const Call& call) {
    return call.play().playUser->clearStage >= call.tables.Data().constData->arcadeOpenStage;
}

// The seasons of the table take turns, counted from the first week of 2024.
const dArcadeSys& SeasonOf(const Call& call) {
    const DateTime first = GameCalendar::WeekStart(DateTime(2024, 1, 1, 12));
    // Both dates are starts of weeks, so the days divide evenly by 7.
    const int weeks = GameCalendar::DaysBetween(first, GameCalendar::WeekStart(call.now)) / 7;
    const auto& seasons = call.tables.ServerData().arcadeSeasons;
    // With 3 seasons in the table, week 4 gives 4 % 3 = 1, the second row, and week 6 starts again
    // with the first.
    return seasons.at(size_t(weeks) % seasons.size());
}

// A season is named by the start of its week.
Ranking RankingOf(const Call& call, DateTime season) {
    return {call.database, call.server, fmt::format("arcade {}", season.Ticks())};
}

dRankB RowOf(const PlayerCard& card, const Ranking::Score& score) {
    auto row = card.ToRecord<dRankB>();
    row.rank = score.rank;
    row.playPoint = score.points;
    return row;
}

// Fills the part that the answers for the current and the last season share. The caller's own row
// is set even if he isn't among the best that are listed.
void FillRanks(Call& call, DateTime season, nRankB& answer) {
    Ranking ranking = RankingOf(call, season);
    answer.myRank = RowOf(call.card, ranking.ScoreOf(call.card.player));
    answer.totalRank = ranking.Count();
    for (const Ranking::Entry& entry : ranking.BestEntries(ShownRanks))
        answer.topRank.push_back(RowOf(entry.card, entry));
}

// The caller's result in a past season.
struct Result {
    int rank = 0;
    std::vector<nGoods> rewards;
};

// Works out the rank and its rewards anew from the stored ranking. The rewards are empty if no row
// of the table fits the rank.
Result ResultOf(const Call& call, DateTime season) {
    Ranking ranking = RankingOf(call, season);
    const int rank = ranking.ScoreOf(call.card.player).rank;
    const dRankRew* rankReward =
        SeasonRules::FindRankReward(call.tables.ServerData().arcadeRanks, rank, ranking.Count());
    return {rank, rankReward ? nGoods::ParseReward(rankReward->rewards) : std::vector<nGoods>()};
}

}  // namespace

Reply<nArcadeInfo> Arcade::Season(Call& call) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    nArcadeInfo answer;
    FillRanks(call, GameCalendar::WeekStart(call.now), answer);
    answer.arcade = SeasonOf(call);
    answer.playArcade = call.play().playArcade;
    return answer;
}

Reply<nArcadePrevSeason> Arcade::LastSeason(Call& call) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    nArcadePrevSeason answer;
    FillRanks(call, GameCalendar::WeekStart(call.now, -1), answer);
    answer.rankReward = call.tables.ServerData().arcadeRanks;
    return answer;
}

void Arcade::SaveScore(Call& call, const BigInt& score) {
    cArcadePlay& play = *call.play().playArcade;
    // The season's best starts again from 0 in BeginWeek, while the best of all time is kept
    // there.
    if (score > play.seasonPoint) play.seasonPoint = score;
    if (score > play.bestPoint) play.bestPoint = score;
    Ranking season = RankingOf(call, GameCalendar::WeekStart(call.now));
    // A score that isn't higher leaves the ranking's entry alone, along with the time that was
    // stored for it.
    if (score > season.ScoreOf(call.card.player).points) season.SetScore(call.card.player, score, call.now);
    // Deletes scores after more than a year. Until then a player who was away gets the reward of an older
    // season by mail.
    constexpr int weeksKept = 60;
    RankingOf(call, GameCalendar::WeekStart(call.now, -weeksKept)).DeleteSomeOldScores("arcade ");
}

Reply<nArcadeResultReturn> Arcade::HandleResult(Call& call, const nBattleResultRequest& report) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    if (SeasonRules::IsOver(call.now)) return eErrorCode::SEASON_OVER;
    // Refuses negative scores and those with more digits than a ranking takes, before anything is
    // changed.
    if (!IsLoadoutIndex(report.totalPreset) || report.totalDmg.Sign() < 0 ||
        report.totalDmg.DigitCount() > Ranking::MaxDigits)
        return eErrorCode::INVALID_DATA;
    call.play().playArcade->totalPreset = report.totalPreset;
    SaveScore(call, report.totalDmg);
    return nArcadeResultReturn{call.play().playArcade};
}

Reply<nRankRewGetReturn> Arcade::ClaimRankReward(Call& call, const nIdCnt&) {
    cArcadePlay& play = *call.play().playArcade;
    const Result result = ResultOf(call, GameCalendar::WeekStart(call.now, -1));
    // A claim needs both the state that BeginWeek has set and a rank that earns something.
    if (play.seasonRewardState != SeasonRules::Claimable || result.rewards.empty())
        return Mail::ClaimError(call, "arcade_title");
    // From here on a repeated request ends in the error above, so the reward is granted once.
    play.seasonRewardState = SeasonRules::Claimed;
    Grant(call.player(), result.rewards);
    auto answer = MakeAnswer<nRankRewGetReturn>(call.player());
    answer.rank = result.rank;
    answer.rewards = result.rewards;
    return answer;
}

std::vector<nGoods> Arcade::BeginWeek(Call& call, DateTime lastDay) {
    cArcadePlay& play = *call.play().playArcade;
    // Both are read before the lines below overwrite the state and the points they come from.
    const bool hasOlderReward = play.seasonRewardState == SeasonRules::Claimable,
               ranked = play.seasonPoint.Sign() > 0;
    // Only last week's score can be claimed by request. If the caller last played before that
    // week, his reward is returned below instead.
    const bool claimable = ranked && lastDay >= GameCalendar::WeekStart(call.now, -1);
    play.seasonRewardState = claimable ? SeasonRules::Claimable : SeasonRules::NoReward;
    play.seasonPoint = 0;
    std::vector<nGoods> unclaimed;
    // The old state refers to the season before the week of `lastDay`. If he last played in week
    // 10, an open reward is from week 9. When week 11 begins, week 9 is returned and week 10
    // becomes claimable; when he comes back in week 13, both are returned.
    if (hasOlderReward) unclaimed = ResultOf(call, GameCalendar::WeekStart(lastDay, -1)).rewards;
    if (ranked && !claimable)
        for (const nGoods& reward : ResultOf(call, GameCalendar::WeekStart(lastDay)).rewards)
            MergedGoods::Add(unclaimed, reward);
    return unclaimed;
}
