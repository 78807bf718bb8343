/*
 * Builds the state of a new supply and its thirty levels, whose prices, stages and times grow in a
 * straight line with the row.
 */
#include "data/records/supply.h"

#include "engine/base/clock.h"

cSupplyData cSupplyData::BuiltIn() {
    DateTime now = Clock::SteadyNow();
    return {.supplyLv = 1, .upgradeLv = 1, .upgradeAdsCnt = 3, .lastSupplyTime = now, .upgradeTime = now};
}

std::vector<dSupply> dSupply::BuiltIn() {
    std::vector<dSupply> rows;
    // Row 3, for example, costs 3000 blueprints, opens at 350 and takes 30 minutes.
    for (int i = 0; i < 30; i++)
        rows.push_back({.buyingCnt = 1000 * i,
                        .openStage = i == 0 ? 0 : 100 * i + 50,
                        .upgradeTime = 10 * i,
                        .rateRarity = {250000, 200000, 200000, 150000, 100000, 70000, 30000}});
    return rows;
}
