#include "server/features/arcade.h"

#include "data/rules/game_calendar.h"
#include "data/rules/season_rules.h"
#include "server/answers.h"
#include "server/full_sets.h"
#include "server/ranking.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int ShownRanks = 100;
constexpr int ScoreDigits = 60;

bool IsOpen(const Call& call) {
    return call.play().playUser->clearStage >= call.tables.Data().constData->arcadeOpenStage;
}

const dArcadeSys& SeasonOf(const Call& call) {
    const DateTime first = GameCalendar::Week(DateTime(2024, 1, 1, 12));
    const int weeks = GameCalendar::DaysBetween(first, GameCalendar::Week(call.now)) / 7;
    const auto& seasons = call.tables.Own().arcadeSeasons;
    return seasons.at(static_cast<size_t>(weeks) % seasons.size());
}

// Scores have no limit, so they are stored as texts of one length, which sort like numbers.
std::string Padded(const BigInt& score) {
    const std::string digits = score.ToString();
    return std::string(ScoreDigits - digits.size(), '0') + digits;
}

// A season is named by the start of its week.
Ranking RankingOf(const Call& call, DateTime season) {
    return {
        call.database, "arcade_scores", "player", "server = ? AND season = ?", {call.server, season.Ticks()}};
}

dRankB RowOf(const PlayerCard& card, int rank, const BigInt& score) {
    auto row = card.As<dRankB>();
    row.rank = rank;
    row.playPoint = score;
    return row;
}

BigInt ScoreOf(const Call& call, DateTime season) {
    BigInt score;
    const auto rows = call.database.Run("SELECT points FROM arcade_scores WHERE player = ? AND season = ?",
                                        {call.card.player, season.Ticks()});
    if (!rows.empty()) BigInt::Parse(rows[0].Text(0), score);
    return score;
}

void TellRanks(Call& call, DateTime season, nRankB& answer) {
    Ranking ranking = RankingOf(call, season);
    answer.myRank = RowOf(call.card, ranking.RankOf(call.card.player), ScoreOf(call, season));
    answer.totalRank = ranking.Count();
    for (const Ranking::Place& place : ranking.Best(ShownRanks)) {
        BigInt score;
        BigInt::Parse(place.points, score);
        answer.topRank.push_back(RowOf(*call.cards.Of(place.who), place.rank, score));
    }
}

}  // namespace

Reply<nArcadeInfo> Arcade::Season(Call& call) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    nArcadeInfo answer;
    TellRanks(call, GameCalendar::Week(call.now), answer);
    answer.arcade = SeasonOf(call);
    answer.playArcade = call.play().playArcade;
    return answer;
}

Reply<nArcadePrevSeason> Arcade::LastSeason(Call& call) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    nArcadePrevSeason answer;
    TellRanks(call, GameCalendar::Week(call.now, -1), answer);
    answer.rankReward = call.tables.Own().arcadeRanks;
    return answer;
}

void Arcade::BookScore(Call& call, const BigInt& score) {
    cArcadePlay& play = *call.play().playArcade;
    if (score > play.seasonPoint) play.seasonPoint = score;
    if (score > play.bestPoint) play.bestPoint = score;
    if (score.Sign() <= 0) return;
    const std::string points = Padded(score);
    call.database.Run(
        R"(INSERT INTO arcade_scores (player, server, season, points, reached_at) VALUES (?, ?, ?, ?, ?)
           ON CONFLICT (player, season) DO UPDATE
           SET points = excluded.points, reached_at = excluded.reached_at WHERE excluded.points > points)",
        {call.card.player, call.server, GameCalendar::Week(call.now).Ticks(), points, call.now.Ticks()});
}

Reply<nArcadeResultReturn> Arcade::TakeResult(Call& call, const nBattleResultRequest& report) {
    if (!IsOpen(call)) return eErrorCode::NOT_MATCHED_STAGE;
    if (SeasonRules::IsOver(call.now)) return eErrorCode::NOT_MATCHED_COND;
    if (!IsFullSet(report.totalPreset) || report.totalDmg.Sign() < 0 ||
        report.totalDmg.Digits() > ScoreDigits)
        return eErrorCode::INVALID_DATA;
    call.play().playArcade->totalPreset = report.totalPreset;
    BookScore(call, report.totalDmg);
    return nArcadeResultReturn{call.play().playArcade};
}

Reply<nRankRewGetReturn> Arcade::ClaimRank(Call& call, const nIdCnt&) {
    cArcadePlay& play = *call.play().playArcade;
    Ranking season = RankingOf(call, GameCalendar::Week(call.now, -1));
    const int rank = season.RankOf(call.card.player);
    const dRankRew* band = SeasonRules::BandOf(call.tables.Own().arcadeRanks, rank, season.Count());
    if (play.seasonRewardState != SeasonRules::Waits || !band) return eErrorCode::UNABLE_REWARD;
    play.seasonRewardState = SeasonRules::Taken;
    Grant(call.player(), band->rewards);
    auto answer = AnswerOf<nRankRewGetReturn>(call.player());
    answer.rank = rank;
    answer.rewards = nGoods::ParseReward(band->rewards);
    return answer;
}

void Arcade::BeginWeek(cArcadePlay& play, DateTime lastDay, DateTime now) {
    const bool ranked = play.seasonPoint.Sign() > 0 && lastDay >= GameCalendar::Week(now, -1);
    play.seasonRewardState = ranked ? SeasonRules::Waits : SeasonRules::NoReward;
    play.seasonPoint = 0;
}
