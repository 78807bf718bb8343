/*
 * Makes ten evenly rising rows: i = 3 gives 3000000 and 300.
 */
#include "data/records/awakening.h"

std::vector<dAwakenReward> dAwakenReward::BuiltIn() {
    std::vector<dAwakenReward> rows;
    for (int i = 0; i < 10; i++) rows.push_back({i * 1000000, i * 100});
    return rows;
}
