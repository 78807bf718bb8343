#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/ranking.h"

struct nRank {
    std::optional<dRank> myRank;
    int totalRank = 0;  // The number of ranked players.
    std::vector<dRank> topRank;
    FIELDS(myRank, totalRank, topRank)
};

// The answer when a player claims his reward for a season of the arcade or of the guild's raid.
struct nRankRewGetReturn {
    std::optional<cGoodsData> playCurrency;
    int rank = 0;  // The player's rank in the arcade, or his guild's in the raid.
    std::vector<nGoods> rewards;
    FIELDS(playCurrency, rank, rewards)
};
