#pragma once

#include <functional>
#include <vector>

#include "data/records/books.h"

// When the monster book's entries and sets may rise. Client and server ask the same.
namespace BookRules {

// The kills in all that take an entry beyond that level; the first level is free. `table` counts from 1.
int KillsNeeded(const std::vector<dBookCount>& tables, int table, int level, int bestLevel);

// A set follows its members: it may rise once each of them stands above it.
bool SetMayRise(const std::vector<int>& members, int level, int bestLevel,
                const std::function<int(int book)>& levelOf);

}  // namespace BookRules
