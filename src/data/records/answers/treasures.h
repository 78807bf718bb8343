#pragma once

#include "data/records/currencies.h"
#include "data/records/shapes.h"

struct nTreasureEnhanceReturn {
    std::optional<nIdLvInfo> playGearTreasure;
    FIELDS(playGearTreasure)
};

struct nTreasureSellReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<nIdLvInfo> playGearTreasure;
    FIELDS(playCurrency, playGearTreasure)
};
