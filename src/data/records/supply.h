#pragma once

#include <vector>

#include "engine/base/fields.h"

// The player's supply, which brings crates with armor.
struct cSupplyData {
    int supply = 0;  // Crates that the player can open.
    int supplyUsed = 0;
    int blueprint = 0;
    int supplyLv = 0;
    int upgradeLv = 0;      // The level after the running upgrade.
    int upgradeAdsCnt = 0;  // The number of advertisements that can still shorten the upgrade.
    DateTime lastSupplyTime;
    DateTime upgradeTime;  // The end of the running upgrade.
    FIELDS(supply, supplyUsed, blueprint, supplyLv, upgradeLv, upgradeAdsCnt, lastSupplyTime, upgradeTime)

    static cSupplyData BuiltIn();
};

// A level of the supply.
struct dSupply {
    int buyingCnt = 0;  // The price of the upgrade to this level, in blueprints.
    int openStage = 0;
    int upgradeTime = 0;          // Minutes.
    std::vector<int> rateRarity;  // The chance of each rarity, in millionths.
    FIELDS(buyingCnt, openStage, upgradeTime, rateRarity)

    static std::vector<dSupply> BuiltIn();
};
