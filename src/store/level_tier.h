#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "store/rows.h"

// The tier that a sum of levels has reached in its table of bonuses.
struct LevelTier {
    int levels = 0;
    int tier = 0;  // Counts from 1, and is 0 below the first tier.
    int value = 0;
    int secondValue = 0;
    // The sum of levels at which the next tier starts. In the last tier, the sum at which that one started.
    int levelsForNext = 0;

    static LevelTier Of(const std::vector<dTotalLvValue>& table, int levels) {
        const int index = FindBand(table, levels, &dTotalLvValue::totalLv);
        const dTotalLvValue *reached = RowAt(table, index), *next = RowAt(table, index + 1);
        if (!reached) return {.levels = levels, .levelsForNext = next ? next->totalLv : 0};
        return {levels, index + 1, reached->value, reached->value2, (next ? next : reached)->totalLv};
    }
    bool IsLast() const { return levels >= levelsForNext; }
    bool operator==(const LevelTier&) const = default;
};
