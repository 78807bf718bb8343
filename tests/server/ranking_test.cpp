/*
 * Checks rankings against a plain sorted list that the test keeps beside them, and checks how old
 * ones are deleted and how their queries are run. Each test gets its own database in memory with
 * 400 players and their cards. A ranking is known by its server and its name, so several Ranking
 * objects work on the same tables without mixing their scores.
 */
#include "server/ranking.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "engine/base/random.h"
#include "server/schema.h"

namespace {

// Players with odd numbers are on the first server, the others on the second.
class RankingTest : public testing::Test {
protected:
    RankingTest() {
        MigrateDatabase(database_);
        for (int player = 1; player <= Players; player++) {
            const std::string name = fmt::format("P{}", player);
            // The account is the same text as the name, and a test deletes players by it. The
            // document stays empty, because these tests don't load players.
            database_.Run("INSERT INTO players VALUES (?, ?, '')", {name, ServerOf(player)});
            // The 7 is the player's level.
            database_.Run("INSERT INTO player_cards VALUES (?, ?, ?, ?, ?, 7, 0, 0, 0, 0, 0, 0, 0)",
                          {player, name, ServerOf(player), name, name});
        }
    }
    // For example, player 7 gives 2 - 1 = 1 and player 8 gives 2 - 0 = 2.
    static int ServerOf(int player) { return 2 - player % 2; }

    static constexpr int Players = 400;
    Database database_{Database::InMemory, false};
};

TEST_F(RankingTest, HigherPointsRankFirstAndEqualPointsByTheirTime) {
    struct Score {
        BigInt points;
        int reachedAt = 0;
    };
    // The map is sorted by player number, which the order of equal scores below relies on.
    std::map<int, Score> scores;
    Random random;
    Ranking rankings[] = {{database_, 1, "duels"}, {database_, 2, "duels"}};
    // This score is in another ranking of the same server and must not appear among the duels.
    Ranking(database_, 1, "others").SetScore(1, 5, {});
    // Every ten scores in a row have the same time. If such scores are equal, the lower player number ranks
    // higher.
    for (int now = 1; now <= 3000; now++) {
        // There are far more rounds than players, so many scores replace earlier ones, and the new
        // points may also be lower.
        const int player = random.Int(1, Players + 1);
        // Some points are equal, and some have the same first digits.
        const BigInt points =
            BigInt::PowerOfTen(random.Int(0, 4) * 19) * random.Int(0, 400) + random.Int(0, 2);
        // Setting the same points again must not change the time when they were reached. The
        // expected scores follow this rule here, while SetScore is called in either case.
        if (const auto before = scores.find(player);
            before == scores.end() || before->second.points != points)
            scores[player] = {points, now / 10};
        rankings[ServerOf(player) - 1].SetScore(player, points, DateTime(now / 10));
    }
    // The players 1, 8, 15 and so on are odd and even in turn, so both servers lose some. Only the
    // rows in players are deleted, and their scores and the counts must follow without a call to
    // Ranking.
    for (int player = 1; player <= Players; player += 7) {
        database_.Run("DELETE FROM players WHERE account = ?", {fmt::format("P{}", player)});
        scores.erase(player);
    }

    for (int server = 1; server <= 2; server++) {
        std::vector<std::pair<int, Score>> expected;
        for (const auto& score : scores)
            if (ServerOf(score.first) == server) expected.push_back(score);
        // A stable sort keeps players with equal points and times in the order of the map, so the
        // lower number stays first.
        std::ranges::stable_sort(expected, [](const auto& a, const auto& b) {
            return a.second.points == b.second.points ? a.second.reachedAt < b.second.reachedAt
                                                      : a.second.points > b.second.points;
        });
        Ranking& ranking = rankings[server - 1];
        EXPECT_EQ(ranking.Count(), std::ssize(expected));
        EXPECT_EQ(ranking.BestEntries(3).size(), 3u);
        const auto best = ranking.BestEntries(Players);
        // The loop below reads best by the ranks of the expected list, so the test must stop here
        // if the sizes differ.
        ASSERT_EQ(best.size(), expected.size());
        for (int rank = 1; const auto& [player, score] : expected) {
            const Ranking::Entry& entry = best[rank - 1];
            EXPECT_EQ(entry.rank, rank);
            EXPECT_EQ(entry.card.player, player);
            EXPECT_EQ(entry.points, score.points);
            // The rank goes up here, so it must not be used again in the same round.
            EXPECT_EQ(ranking.ScoreOf(player).rank, rank++);
            EXPECT_EQ(ranking.ScoreOf(player).points, score.points);
        }
        EXPECT_EQ(ranking.ScoreOf(1).rank, 0) << "player 1 was deleted";
    }
}

TEST_F(RankingTest, OldRankingsAreDeletedLittleByLittle) {
    const auto scoreCounts = [this](int server) {
        std::map<std::string, int> counts;
        for (const char* name : {"arcade 1", "arcade 2", "arcade 3", "arena"}) {
            Ranking ranking(database_, server, name);
            // Empty rankings are left out, so that a deleted one is simply missing when the maps
            // are compared.
            if (ranking.Count() != 0) counts[name] = ranking.Count();
        }
        return counts;
    };
    // Of the 40 players, 20 are on each server, so each of the four rankings has 20 scores there.
    for (const char* name : {"arcade 1", "arcade 2", "arcade 3", "arena"})
        for (int player = 1; player <= 40; player++)
            Ranking(database_, ServerOf(player), name).SetScore(player, player, {});
    const std::map<std::string, int> all = scoreCounts(1);
    // The call keeps the ranking it is made on, arcade 3, and deletes only others whose names
    // begin with the given text. So the arena stays.
    Ranking last(database_, 1, "arcade 3");
    last.DeleteSomeOldScores("arcade ");
    // If the first call had deleted all of arcade 2, at() would throw and fail the test.
    EXPECT_GT(scoreCounts(1).at("arcade 2"), 0) << "one call deletes only some";
    for (int call = 0; call < 10; call++) last.DeleteSomeOldScores("arcade ");
    EXPECT_EQ(scoreCounts(1), (std::map<std::string, int>{{"arcade 3", 20}, {"arena", 20}}));
    // The counts in all are those of server 1 before the deletion, but server 2 began with the
    // same ones.
    EXPECT_EQ(scoreCounts(2), all);
    EXPECT_TRUE(database_.Run("SELECT * FROM score_counts WHERE scores = 0").empty());
}

// BestEntries and ScoreOf have queries like these. They read only a part of the index, however long it is.
// Points are stored as text, in which an 'x' sorts after all digits.
TEST_F(RankingTest, EntriesAndRanksAreReadFromASortedIndex) {
    // The second query counts texts between '07' and '07x'. That includes '0712' but not '08',
    // which sorts after '07x'.
    for (const char* query : {R"(SELECT name FROM scores JOIN player_cards USING (player)
             WHERE scores.server = 1 AND ranking = 'duels'
             ORDER BY points DESC, reached_at, scores.player LIMIT 100)",
                              R"(SELECT COUNT(*) FROM scores
             WHERE server = 1 AND ranking = 'duels' AND points > '07' AND points < '07x')"}) {
        // Each row of the plan describes one step, with the description in the fourth column. A
        // step with a temporary B-tree would mean that rows are collected and sorted first,
        // instead of being read in the order of the index.
        const auto plan = database_.Run(fmt::format("EXPLAIN QUERY PLAN {}", query));
        EXPECT_NE(plan[0].Text(3).find("COVERING INDEX scores_by_points"), std::string::npos)
            << plan[0].Text(3);
        for (const auto& step : plan)
            EXPECT_EQ(step.Text(3).find("TEMP B-TREE"), std::string::npos) << "SQLite sorts the rows";
    }
}

}  // namespace
