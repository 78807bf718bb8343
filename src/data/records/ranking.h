#pragma once

#include <vector>

#include "data/records/goods.h"
#include "data/records/player.h"

// A player's row in the arena's ranking.
struct dRank {
    int rank = 0;
    std::string userCode;
    std::string playerName;
    int playerIcon = 0;
    int playerLv = 0;
    int tier = 0;  // Counts from 1.
    int point = 0;
    int costumeView = 0;
    int weaponView = 0;
    FIELDS(rank, userCode, playerName, playerIcon, playerLv, tier, point, costumeView, weaponView)
};

// A player's row in the arcade's ranking. Scores can be too large for an int.
struct dRankB {
    int rank = 0;
    std::string userCode;
    std::string playerName;
    int playerIcon = 0;
    int playerLv = 0;
    BigInt playPoint;
    int costumeView = 0;
    int weaponView = 0;
    FIELDS(rank, userCode, playerName, playerIcon, playerLv, (playPoint, "point"), costumeView, weaponView)

    // Returns a made-up row for a player who has no rank in the server's answer.
    static dRankB BuiltIn(int rank, const cPlayData& player);
};

struct nRankB {
    std::optional<dRankB> myRank;
    int totalRank = 0;  // The number of ranked players.
    std::vector<dRankB> topRank;
    FIELDS(myRank, totalRank, topRank)
};

// The rewards for the ranks from minRank to maxRank at the end of a season.
struct dRankRew {
    int minRank = 0;
    int maxRank = 0;
    bool isPercent = false;  // The ranks are percentages of all ranked players.
    std::vector<nReward> rewards;
    FIELDS(minRank, maxRank, isPercent, rewards)
};
