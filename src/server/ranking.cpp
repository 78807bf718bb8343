/*
 * Keeps scores as text of fixed length in the table `scores`, so that SQL can compare and sort
 * them. SetScore writes a score with the time it was reached; ScoreOf and BestEntries both rank by
 * points, then by that time, then by player number, and must agree on this order. ScoreOf and
 * Count save work by adding up `score_counts`, which has the number of scores for each group of
 * leading digits.
 */
#include "server/ranking.h"

#include <fmt/format.h>

namespace {

// Returns the points with leading zeros, because texts of equal length sort like numbers.
std::string FormatPoints(const BigInt& points) {
    // 1234 becomes 56 zeros and "1234". Without the zeros, "9" would sort after "10". A number
    // with more than MaxDigits digits would be longer than the others and break the order.
    return fmt::format("{:0>{}}", points.ToString(), Ranking::MaxDigits);
}

BigInt ParsePoints(const std::string& written) {
    BigInt points;
    BigInt::Parse(written, points);
    return points;
}

}  // namespace

Ranking::Ranking(Database& database, int server, std::string name)
    : database_(database), server_(server), name_(std::move(name)) {}

// A score that stays the same keeps its time.
void Ranking::SetScore(int64_t player, const BigInt& points, DateTime now) {
    const std::string written = FormatPoints(points);
    // Deletes the old score only if the points differ. If 500 is set again, the row stays and the
    // INSERT below does nothing, so the earlier time counts; 700 would replace it with a new time.
    database_.Run("DELETE FROM scores WHERE player = ? AND ranking = ? AND points <> ?",
                  {player, name_, written});
    database_.Run(R"(INSERT INTO scores (player, server, ranking, points, reached_at) VALUES (?, ?, ?, ?, ?)
                     ON CONFLICT DO NOTHING)",
                  {player, server_, name_, written, now.Ticks()});
}

// Counts the better scores: those with higher leading digits, which `score_counts` has already counted, the
// higher ones with the same leading digits, and equal ones that are older. An 'x' sorts after all digits.
Ranking::Score Ranking::ScoreOf(int64_t player) {
    // With 3 scores in higher groups, 2 higher ones in the player's own group and 1 equal but
    // older, the rank is 1 + 3 + 2 + 1 = 7. In a group "00012", the upper bound "00012x" lets in
    // "0001270" but not "0001300", which the first sum has counted. COALESCE is needed for the
    // best group, where SUM finds no rows and gives NULL.
    const auto rows = database_.Run(
        R"(SELECT points, 1
               + (SELECT COALESCE(SUM(scores), 0) FROM score_counts
                  WHERE server = own.server AND ranking = own.ranking AND leading > own.leading)
               + (SELECT COUNT(*) FROM scores
                  WHERE server = own.server AND ranking = own.ranking
                        AND points > own.points AND points < own.leading || 'x')
               + (SELECT COUNT(*) FROM scores
                  WHERE server = own.server AND ranking = own.ranking
                        AND points = own.points AND (reached_at, player) < (own.reached_at, own.player))
           FROM scores AS own WHERE player = ? AND ranking = ?)",
        {player, name_});
    if (rows.empty()) return {};
    return {int(rows[0].Number(1)), ParsePoints(rows[0].Text(0))};
}

int Ranking::Count() {
    const auto rows = database_.Run("SELECT SUM(scores) FROM score_counts WHERE server = ? AND ranking = ?",
                                    {server_, name_});
    // A SUM without GROUP BY gives one row even if nothing matches, so there is a first row.
    return int(rows[0].Number(0));
}

std::vector<Ranking::Entry> Ranking::BestEntries(int count) {
    const std::string query = fmt::format(
        R"(SELECT {}, points FROM scores JOIN player_cards USING (player)
           WHERE scores.server = ? AND ranking = ?
           ORDER BY points DESC, reached_at, scores.player LIMIT ?)",
        PlayerCard::Columns);
    std::vector<Entry> entries;
    // The points follow the card's columns, so their index is ColumnCount. The rank is the
    // position in the list, so equal points still get different ranks.
    for (const auto& row : database_.Run(query, {server_, name_, count}))
        entries.push_back({{int(entries.size()) + 1, ParsePoints(row.Text(PlayerCard::ColumnCount))},
                           PlayerCard::FromRow(row)});
    return entries;
}

void Ranking::DeleteSomeOldScores(std::string_view firstName) {
    constexpr int maxDeleted = 10;
    // Names are compared as text: from "week01" to "week05", the scores of 01 to 04 go, ten at
    // most per call. Numbers in names need leading zeros, or "week10" would sort before "week9".
    database_.Run(R"(DELETE FROM scores WHERE rowid IN (
                         SELECT rowid FROM scores WHERE server = ? AND ranking >= ? AND ranking < ? LIMIT ?))",
                  {server_, firstName, name_, maxDeleted});
}
