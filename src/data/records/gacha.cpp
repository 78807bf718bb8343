/*
 * Builds the ten levels of a summon, ordered by the number of draws at which they start. Both the
 * draws and the gems of the reward grow evenly with the level.
 */
#include "data/records/gacha.h"

#include "data/records/currency.h"
#include "data/records/goods.h"

std::vector<dGachaLevel> dGachaLevel::BuiltIn() {
    static const std::vector<int> odds[] = {{500000, 300000, 299900, 100, 0, 0},
                                            {400000, 300000, 200000, 99900, 100, 0},
                                            {300000, 350000, 250000, 99000, 1000, 0},
                                            {300000, 300000, 300000, 90000, 9900, 100},
                                            {200000, 300000, 400000, 90000, 9000, 1000}};
    std::vector<dGachaLevel> rows;
    // The integer division gives two neighboring levels the same odds. For example, i = 7 starts
    // at 1400 draws, uses odds[3] and grants 7000 gems. For i = 0 the reward count is already 0,
    // so only its type and id are cleared below.
    for (int i = 0; i < 10; i++)
        rows.push_back({200 * i, odds[i / 2], GoodsType::Currency, Currency::Gems, 1000 * i});
    // Everybody starts at the first level, so it has no reward.
    rows[0].rewardType = rows[0].rewardId = 0;
    return rows;
}
