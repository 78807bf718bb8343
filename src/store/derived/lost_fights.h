#pragma once

#include "data/records/battle_type.h"

// The last level that the hero has lost in each kind of battle, so that nothing leads him into it again
// before he has grown. Every run of the arcade is noted as level 0, because the next one would score no more.
namespace LostFights {

void Note(eBattleType battle, int level);
bool IsStillTooHard(eBattleType battle, int level);

}  // namespace LostFights
