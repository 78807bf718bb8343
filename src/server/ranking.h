#pragma once

#include <string>
#include <vector>

#include "server/database.h"

// A ranking is a table of scores that is asked by queries: nothing is sorted, stored or renewed. A rank is
// one plus the count of better rows, and of equal scores the earlier is better.
//
// The table has the columns `points` (a whole number, or a text of fixed length) and `reached_at`, and an
// index in which all is found:
//
//     CREATE INDEX arena_by_points ON arena_fighters (server, points DESC, reached_at, player)
//
//     Ranking arena(call.database, "arena_fighters", "player", "server = ?", {call.server});
//     answer.totalRank = arena.Count();
//     for (const Ranking::Place& place : arena.Best(100))
//         answer.topRank.push_back(call.cards.Of(place.who)->As<dRank>()) …
class Ranking {
public:
    struct Place {
        int rank = 0;
        int64_t who = 0;
        std::string points;
    };

    // `who` is the column that says whose score it is, `among` the condition that the ranking's rows share.
    Ranking(Database& database, std::string table, std::string who, std::string among,
            std::vector<Database::Value> values);

    int Count();
    int RankOf(int64_t who);  // 0 where it has no score
    std::vector<Place> Best(int count);

private:
    std::vector<Database::Row> Ask(const std::string& columns, const std::string& rest,
                                   const std::vector<Database::Value>& values);

    Database& database_;
    const std::string table_, who_, among_;
    const std::vector<Database::Value> values_;
};
