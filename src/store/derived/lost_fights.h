#pragma once

#include "data/records/battle_type.h"

// Remembers the last level that the hero has lost in each kind of battle, so that the game doesn't suggest it
// again before the hero is stronger. Each run of the arcade counts as lost level 0, because the next run
// would score no more.
namespace LostFights {

void Add(eBattleType battle, int level);
bool IsStillTooHard(eBattleType battle, int level);

}  // namespace LostFights
