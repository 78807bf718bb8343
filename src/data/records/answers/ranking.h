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

struct nRankRewGetReturn {
    std::optional<cGoodsData> playCurrency;
    int rank = 0;
    std::vector<nGoods> rewards;
    FIELDS(playCurrency, rank, rewards)
};
