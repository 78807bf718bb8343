#include "server/ranking.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <tuple>

#include "engine/base/random.h"

namespace {

TEST(Ranking, HigherPointsGoFirstAndOfEqualOnesTheEarlier) {
    Database database(Database::InMemory, false);
    database.RunAll(R"(
        CREATE TABLE scores (player INTEGER PRIMARY KEY, server INTEGER, points INTEGER, reached_at INTEGER);
        CREATE INDEX by_points ON scores (server, points DESC, reached_at, player))");
    Random dice;
    std::vector<std::tuple<int, int, int>> expected;  // lowest first
    for (int player = 1; player <= 200; player++) {
        const int points = dice.Int(-3, 20), reachedAt = dice.Int(0, 5);
        database.Run("INSERT INTO scores VALUES (?, ?, ?, ?)", {player, 1 + player % 2, points, reachedAt});
        if (player % 2 == 0) expected.emplace_back(-points, reachedAt, player);
    }
    std::ranges::sort(expected);

    Ranking ranking(database, "scores", "player", "server = ?", {1});
    EXPECT_EQ(ranking.Count(), 100);
    const auto best = ranking.Best(100);
    ASSERT_EQ(best.size(), 100u);
    for (int rank = 1; const auto& [points, reachedAt, player] : expected) {
        const Ranking::Place& place = best[static_cast<size_t>(rank - 1)];
        EXPECT_EQ(place.rank, rank);
        EXPECT_EQ(place.who, player);
        EXPECT_EQ(place.points, std::to_string(-points));
        EXPECT_EQ(ranking.RankOf(player), rank++);
    }
    EXPECT_EQ(ranking.RankOf(1), 0) << "of another server";
    EXPECT_EQ(ranking.Best(3).size(), 3u);
    for (const char* part : {"ORDER BY points DESC, reached_at, player LIMIT 100", "AND points > '7'",
                             "AND points = '7' AND (reached_at, player) < (3, 5)"}) {
        const auto plan = database.Run(
            std::string("EXPLAIN QUERY PLAN SELECT player, points FROM scores WHERE server = 1 ") + part);
        ASSERT_EQ(plan.size(), 1u) << part;
        EXPECT_NE(plan[0].Text(3).find("COVERING INDEX by_points"), std::string::npos) << plan[0].Text(3);
    }
}

// Scores without a limit are texts of one length.
TEST(Ranking, LongScoresAreTexts) {
    Database database(Database::InMemory, false);
    database.RunAll("CREATE TABLE scores (player INTEGER PRIMARY KEY, points TEXT, reached_at INTEGER)");
    const std::string huge = "9" + std::string(30, '0'), larger = "9" + std::string(29, '0') + "1";
    database.Run("INSERT INTO scores VALUES (1, ?, 0), (2, ?, 0)", {huge, larger});
    Ranking ranking(database, "scores", "player", "TRUE", {});
    EXPECT_EQ(ranking.RankOf(2), 1);
    EXPECT_EQ(ranking.RankOf(1), 2);
    EXPECT_EQ(ranking.Best(1)[0].points, larger);
}

}  // namespace
