#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/shapes.h"

struct nGearReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<nIdLvInfo> playGearWeapon;
    FIELDS(playCurrency, playGearWeapon)
};

struct nGearComposeReturn {
    std::vector<nGoods> result;             // weapons gained
    std::vector<nIdLvInfo> playGearWeapon;  // weapons changed
    int composeCnt = 0;
    FIELDS(result, playGearWeapon, composeCnt)
};

struct nGearAwakenReturn {
    std::optional<cGoodsData> playCurrency;
    std::vector<nIdLvInfo> playGearWeapon;
    FIELDS(playCurrency, playGearWeapon)
};
