/*
 * Holds the answers to raising the hero's stats, by gold or by points.
 */
#pragma once

#include "data/records/common_records.h"
#include "data/records/currencies.h"

struct nCharEnhanceGoldReturn {
    std::optional<cGoodsData> playCurrency;
    /* Only the one stat that was raised, as its id and level, and not the whole list. */
    std::optional<nIdLv> playCharEnhanceGold;
    FIELDS(playCurrency, playCharEnhanceGold)
};

struct nCharEnhancePointReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    std::optional<nIdLv> playCharEnhancePoint;
    FIELDS(playCurrency, playCurrencyUsed, playCharEnhancePoint)
};
