#pragma once

#include <optional>
#include <vector>

#include "data/records/goods.h"
#include "data/records/passes.h"

struct cArcadePlay;
struct cPlayData;

// Levels are counted from the pass's first one, pages from 0. What was taken of a page is the last level up
// to which it was taken.
namespace PassRules {

int Pages(const dPass& pass);
int LastLevel(const dPass& pass, int page);

// Some passes count nothing of their own: they show how far the player is.
std::optional<int64_t> PlayersOwnProgress(eCondition kind, const cPlayData& user, const cArcadePlay& arcade);
int LevelsReached(const dPass& pass, int64_t progress, int known = 0);  // `known` ones were reached before

// What a claim of that page up to that level brings, equal goods as one.
std::vector<nGoods> Rewards(const dPass& pass, int page, int level, int takenFree, int takenPaid);

}  // namespace PassRules
