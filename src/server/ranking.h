#pragma once

#include <string>
#include <vector>

#include "engine/base/big_int.h"
#include "server/player_cards.h"

// Ranks the players of a server by their points. If points are equal, the player who reached them first ranks
// higher. A new ranking needs only a name:
//
//     Ranking arena(call.database, call.server, "arena");
//     arena.SetScore(call.card.player, points, call.now);
//     for (const Ranking::Entry& entry : arena.BestEntries(100))
//         answer.topRank.push_back(entry.card.ToRecord<dRank>());
//
// Nothing is kept in memory, and all functions are fast even with many players.
class Ranking {
public:
    static constexpr int MaxDigits = 60;  // Limits the points, which are never negative.

    struct Score {
        int rank = 0;  // 0 if the player isn't ranked.
        BigInt points;
    };
    struct Entry : Score {
        PlayerCard card;
    };

    Ranking(Database& database, int server, std::string name);

    void SetScore(int64_t player, const BigInt& points, DateTime now);  // Replaces the player's old score.
    Score ScoreOf(int64_t player);
    int Count();
    std::vector<Entry> BestEntries(int count);
    // Deletes a few scores of old rankings, whose names sort before this one's but not before `firstName`.
    // Each call is fast, and repeated calls delete all of them.
    void DeleteSomeOldScores(std::string_view firstName);

private:
    Database& database_;
    const int server_;
    const std::string name_;
};
