#pragma once

#include <string>
#include <vector>

#include "engine/base/big_int.h"
#include "server/player_cards.h"

// The players of a server in the order of their points; of equal ones the earlier is better. A ranking needs
// nothing but a name of its own:
//
//     Ranking arena(call.database, call.server, "arena");
//     arena.Book(call.card.player, points, call.now);
//     for (const Ranking::Place& place : arena.Best(100)) answer.topRank.push_back(place.card.As<dRank>()) …
//
// Nothing is held in memory, and no question takes much longer where many players are ranked.
class Ranking {
public:
    static constexpr int Digits = 60;  // that points may have; they are never negative

    struct Score {
        int rank = 0;  // 0 for none
        BigInt points;
    };
    struct Place : Score {
        PlayerCard card;
    };

    Ranking(Database& database, int server, std::string name);

    void Book(int64_t player, const BigInt& points, DateTime now);  // in place of what he had
    Score Of(int64_t player);
    int Count();
    std::vector<Place> Best(int count);
    // Deletes a few scores of the rankings whose names lie between that one and this one's. Repeated calls
    // take all of them, and none takes long.
    void DeleteSomeFrom(std::string_view firstName);

private:
    Database& database_;
    const int server_;
    const std::string name_;
};
