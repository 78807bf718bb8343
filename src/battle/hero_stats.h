#pragma once

#include "combat/fighters/base_stats.h"
#include "data/records/effects.h"

// Returns the stats with which the player's hero enters a fight.
BaseStats CalculateHeroStats();

// Returns by how many millionths the hero's equipment and passive skills raise a dungeon's rewards. It
// doesn't matter which battle is running.
int64_t DungeonBonus(eEffectType dungeon);
