/*
 * Decides from kill tables and member levels whether books and sets of books can rise a level.
 */
#include "data/rules/book_rules.h"

#include <algorithm>

int BookRules::KillsNeeded(const std::vector<dBookCount>& tables, int tableNumber, int level, int maxLevel) {
    constexpr int never = 1'000'000;
    if (tableNumber < 1 || tableNumber > std::ssize(tables) || level >= maxLevel) return never;
    if (level < 1) return 0;
    const std::vector<int>& kills = tables[tableNumber - 1].cnts;
    // Level 1 reads the first entry. A level past the end of the list can't be left.
    return level <= std::ssize(kills) ? kills[level - 1] : never;
}

bool BookRules::CanLevelUpSet(const std::vector<int>& members, int level, int maxLevel,
                              const std::function<int(int book)>& levelOf) {
    // A set at level 2 needs each book at 3 or more. Without members, only maxLevel limits it.
    return level < maxLevel && std::ranges::all_of(members, [&](int book) { return levelOf(book) > level; });
}
