#pragma once

#include <numeric>
#include <vector>

#include "engine/base/random.h"

// Returns a random rarity, grade or row number by the odds of each. All of them begin at 1.
inline int RollNumber(const std::vector<int>& odds, Random& random) {
    int roll = random.Int(0, std::accumulate(odds.begin(), odds.end(), 0));
    for (int rank = 1; const int weight : odds) {
        roll -= weight;
        if (roll < 0) return rank;
        rank++;
    }
    return 1;
}
