#pragma once

#include <numeric>
#include <vector>

#include "engine/base/random.h"

// Returns a random number from 1 on, such as a rarity, a grade or the number of a row. `odds` has the odds of
// 1 first, then those of 2, and so on.
inline int RollNumber(const std::vector<int>& odds, Random& random) {
    int roll = random.Int(0, std::accumulate(odds.begin(), odds.end(), 0));
    for (int number = 1; const int weight : odds) {
        roll -= weight;
        if (roll < 0) return number;
        number++;
    }
    return 1;
}
