#include "data/rules/book_rules.h"

#include <algorithm>

int BookRules::KillsNeeded(const std::vector<dBookCount>& tables, int table, int level, int bestLevel) {
    constexpr int never = 1'000'000;
    if (table < 1 || table > std::ssize(tables) || level >= bestLevel) return never;
    if (level < 1) return 0;
    const std::vector<int>& kills = tables[table - 1].cnts;
    return level <= std::ssize(kills) ? kills[level - 1] : never;
}

bool BookRules::SetMayRise(const std::vector<int>& members, int level, int bestLevel,
                           const std::function<int(int book)>& levelOf) {
    return level < bestLevel && std::ranges::all_of(members, [&](int book) { return levelOf(book) > level; });
}
