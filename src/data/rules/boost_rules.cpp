/*
 * Finds the table row of a boost's next level and compares its threshold with the player's total
 * experience.
 */
#include "data/rules/boost_rules.h"

#include <algorithm>

const dAdBuff* BoostRules::NextLevel(const std::vector<dAdBuff>& levels, int level) {
    // The next level's index equals the current level: level 3 reads index 3, the row of level 4.
    // Level 0 counts as level 1.
    const auto nextIndex = size_t(std::max(level, 1));  // Level 1 has the index 0.
    return nextIndex < levels.size() ? &levels[nextIndex] : nullptr;
}

bool BoostRules::CanLevelUp(const std::vector<dAdBuff>& levels, const cAdBuffLevel& state,
                            const Boost& boost) {
    const dAdBuff* next = NextLevel(levels, state.*boost.level);
    return next && state.*boost.experience >= next->exp;
}
