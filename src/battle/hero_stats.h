#pragma once

#include "combat/fighters/base_stats.h"
#include "data/records/effects.h"
#include "engine/base/big_int.h"

// Returns the stats with which the player's hero enters a fight.
BaseStats CalculateHeroStats();

// Heals the player's hero if he is fighting.
void HealHero(const BigInt& points);

// Returns by how many millionths the hero's abilities and passive skills raise a dungeon's rewards. The
// effect names the dungeon, such as DgGoldBonus. Also works before the dungeon begins.
int64_t DungeonBonus(eEffectType effect);

// If more of a stat would bring the hero nothing, returns the limit that its total has reached, otherwise 0.
int64_t ReachedLimit(eEffectType effect);
