#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/goods.h"

struct nGearReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<nIdLvInfo> playGearWeapon;
    FIELDS(playCurrency, playGearWeapon)
};

struct nGearComposeReturn {
    std::vector<nGoods> result;             // The weapons that the player gets.
    std::vector<nIdLvInfo> playGearWeapon;  // The states of all weapons that have changed.
    int composeCnt = 0;                     // How many combinations were made.
    FIELDS(result, playGearWeapon, composeCnt)
};

// Not used.
struct nGearAwakenReturn {
    std::optional<cGoodsData> playCurrency;
    std::vector<nIdLvInfo> playGearWeapon;
    FIELDS(playCurrency, playGearWeapon)
};
