/*
 * The answers for treasures. Both can carry a treasure's state, but only the one for selling has
 * currencies.
 */
#pragma once

#include "data/records/common_records.h"
#include "data/records/currencies.h"

struct nTreasureEnhanceReturn {
    std::optional<nIdLvInfo> playGearTreasure;
    FIELDS(playGearTreasure)
};

struct nTreasureSellReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<nIdLvInfo> playGearTreasure;
    FIELDS(playCurrency, playGearTreasure)
};
