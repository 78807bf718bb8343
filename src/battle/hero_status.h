#pragma once

#include "combat/fighters/status.h"
#include "data/records/effects.h"

// The status with which the player's hero fights, from its totals.
FighterStatus HeroStatus();

// Returns how much more of its rewards a dungeon gives, in millionths, by what the hero wears and by the
// passive skills of the set in use. It holds whatever he is doing meanwhile.
int64_t DungeonBonus(eEffectType dungeon);
