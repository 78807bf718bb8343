#include "data/records/char_stats.h"

using enum eEffectType;

// The columns are the id, `sid`, the effect, the highest level, the value and its growth, the price and its
// growth, the condition and its value, and the level.
std::vector<dCharStat> dCharStat::BuiltInStats() {
    return {{1, 0, AtkBase, 5000, 0, 1, 100, 5, 0, 0, 1},
            {2, 0, HpBase, 20000, 0, 1000, 10, 1, 0, 0, 1},
            {3, 0, CrtRate, 1000, 1000, 1000, 100, 10, 1, 100, 1},
            {4, 0, CrtRate, 1000, 1000, 1000, 10000, 100, 3, 1000, 1},
            {5, 0, CrtRate, 1000, 1000, 1000, 100000, 1000, 4, 1000, 1}};
}

std::vector<dCharStat> dCharStat::BuiltInLvPoints() {
    return {{1, 1, AtkBase, 100, 0, 10, 1},
            {2, 2, HpBase, 100, 0, 50, 1},
            {3, 3, Mov, 100, 990000, 10000, 1},
            {.id = 4, .sid = 4},  // It has no effect and no levels.
            {5, 5, Spd, 100, 990000, 10000, 1},
            {6, 6, GoldDropRate, 100, 990000, 10000, 1},
            {7, 7, ExpDropRate, 100, 990000, 10000, 1},
            {8, 8, ChestDropRate, 100, 990000, 10000, 1}};
}
