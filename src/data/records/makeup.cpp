/*
 * Builds the default tables for the mask's bonuses and for the prices and chances of raising its
 * level.
 */
#include "data/records/makeup.h"

std::vector<dMakeup> dMakeup::BuiltIn() {
    std::vector<dMakeup> rows;
    // Row k ends at level 10 * k, so k = 2 serves levels 11 to 20. Its attack bonus is 20000 at
    // level 11 and grows by 1000 per level.
    for (int k = 1; k <= 5; k++)
        rows.push_back({.lv = 10 * k,
                        .maskName = "makeup" + std::to_string(k),
                        .atkBase = 10000 * k,
                        .atkInc = 1000,
                        .hpBase = 10000 * k,
                        .hpInc = 1000,
                        .defBase = 100 * k,
                        .defInc = 10,
                        .skillAtkBase = 1000 * k,
                        .skillAtkInc = 100,
                        .normalAtkBase = 5000 * k,
                        .normalAtkInc = 500});
    return rows;
}

std::vector<dMakeupEnhance> dMakeupEnhance::BuiltIn() {
    std::vector<dMakeupEnhance> rows;
    // The rows end at levels 5, 10 and so on up to 50, where the bonuses end too. The range of
    // chances sinks from 150000-350000 to 60000-215000. The omitted `Inc` fields stay 0, so prices
    // are the same at all levels.
    for (int i = 0; i < 10; i++)
        rows.push_back({.lv = 5 * i + 5,
                        .openPrice = 50,
                        .resetPrice = 50,
                        .price = 500,
                        .minRate = 150000 - 10000 * i,
                        .maxRate = 350000 - 15000 * i,
                        .failRate = 10000,
                        .addRate = 100000});
    return rows;
}
