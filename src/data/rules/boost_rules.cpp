#include "data/rules/boost_rules.h"

#include <algorithm>

const dAdBuff* BoostRules::NextLevel(const std::vector<dAdBuff>& levels, int level) {
    const auto next = size_t(std::max(level, 1));
    return next < levels.size() ? &levels[next] : nullptr;
}

bool BoostRules::CanLevelUp(const std::vector<dAdBuff>& levels, const cAdBuffLevel& state,
                            const Boost& boost) {
    const dAdBuff* next = NextLevel(levels, state.*boost.level);
    return next && state.*boost.experience >= next->exp;
}
