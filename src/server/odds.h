#pragma once

#include <numeric>
#include <vector>

#include "engine/base/random.h"

// A rarity or a grade, from 1 on, by the odds of each.
inline int RollRank(const std::vector<int>& odds, Random& dice) {
    int roll = dice.Int(0, std::accumulate(odds.begin(), odds.end(), 0));
    for (int rank = 1; const int share : odds) {
        roll -= share;
        if (roll < 0) return rank;
        rank++;
    }
    return 1;
}
