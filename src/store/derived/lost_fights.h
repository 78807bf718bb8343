#pragma once

#include "data/records/battle_type.h"

// The last level that the hero has lost in each kind of battle, so that nothing leads him into it again
// before he has grown. The arcade is level 0: it always ends with his fall, and the next game would score no
// more.
namespace LostFights {

void Note(eBattleType battle, int level);
bool IsStillTooHard(eBattleType battle, int level);

}  // namespace LostFights
