#pragma once

#include <optional>
#include <vector>

#include "data/records/goods.h"
#include "data/records/passes.h"

struct cArcadePlay;
struct cPlayData;

// The rules for passes, which client and server share. A pass's levels count from 1 through all its pages,
// and pages from 0. Rewards are claimed in order, so the last claimed level says which ones are claimed.
namespace PassRules {

int PageCount(const dPass& pass);
int LastLevelOnPage(const dPass& pass, int page);

// Returns the progress for passes that use a value of the player, such as his level. Other passes have
// counters of their own.
std::optional<int64_t> FindPlayerProgress(eCondition kind, const cPlayData& user, const cArcadePlay& arcade);
// Returns how many levels the progress reaches, but at least `reached`.
int CountReachedLevels(const dPass& pass, int64_t progress, int reached = 0);

// Returns the unclaimed rewards of a page up to a level, both free and "paid" ones. Counts of equal goods are
// added up.
std::vector<nGoods> Rewards(const dPass& pass, int page, int level, int claimedFree, int claimedPaid);

}  // namespace PassRules
