#pragma once

#include <vector>

#include "data/records/shapes.h"
#include "store/rows.h"

// Where a sum of levels stands in its table of bonuses.
struct LevelTier {
    int levels = 0;
    int tier = 0;  // from 1; 0 below the first
    int value = 0;
    int secondValue = 0;
    int nextAt = 0;  // the sum that reaches the next tier; in the last one its own

    static LevelTier Of(const std::vector<dTotalLvValue>& table, int levels) {
        const int index = BandOf(table, levels, &dTotalLvValue::totalLv);
        const dTotalLvValue *reached = RowAt(table, index), *next = RowAt(table, index + 1);
        if (!reached) return {.levels = levels, .nextAt = next ? next->totalLv : 0};
        return {levels, index + 1, reached->value, reached->value2, (next ? next : reached)->totalLv};
    }
    bool Last() const { return levels >= nextAt; }
    bool operator==(const LevelTier&) const = default;
};
