#include "data/records/awakening.h"

std::vector<dAwakenReward> dAwakenReward::LocalDatas() {
    std::vector<dAwakenReward> rows;
    for (int i = 0; i < 10; i++) rows.push_back({i * 1000000, i * 100});
    return rows;
}
