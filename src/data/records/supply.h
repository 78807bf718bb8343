#pragma once

#include <vector>

#include "engine/base/fields.h"

// The player's supply boxes, from which armor comes.
struct cSupplyData {
    int supply = 0;  // boxes ready
    int supplyUsed = 0;
    int blueprint = 0;
    int supplyLv = 0;
    int upgradeLv = 0;      // the level that is being reached
    int upgradeAdsCnt = 0;  // advertisements left for the upgrade
    DateTime lastSupplyTime;
    DateTime upgradeTime;  // end of the running upgrade
    FIELDS(supply, supplyUsed, blueprint, supplyLv, upgradeLv, upgradeAdsCnt, lastSupplyTime, upgradeTime)

    static cSupplyData BuiltIn();
};

// A level of the supply.
struct dSupply {
    int buyingCnt = 0;  // blueprints for the upgrade
    int openStage = 0;
    int upgradeTime = 0;  // minutes
    std::vector<int> rateRarity;
    FIELDS(buyingCnt, openStage, upgradeTime, rateRarity)

    static std::vector<dSupply> BuiltIn();
};
