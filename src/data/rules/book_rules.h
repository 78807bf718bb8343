#pragma once

#include <functional>
#include <vector>

#include "data/records/books.h"

// The rules for level-ups of the books and sets of the Monster Book, which client and server share.
namespace BookRules {

// Returns the number of kills that a book needs in total to rise above this level: 0 at level 0, and a number
// out of reach at the highest level. `tableNumber` is the book's `cntId`.
int KillsNeeded(const std::vector<dBookCount>& tables, int tableNumber, int level, int maxLevel);

// A set can level up once the level of each member is higher than the set's.
bool CanLevelUpSet(const std::vector<int>& members, int level, int maxLevel,
                   const std::function<int(int book)>& levelOf);

}  // namespace BookRules
