#pragma once

#include <cstdint>

#include "engine/base/big_int.h"

// A fighter's stats before the bonuses of passive skills and buffs. All but attack, health, defense and range
// are in millionths.
struct BaseStats {
    BigInt attack;
    BigInt health;
    BigInt defense;
    int damageReduction = 0;
    int pierce = 0;
    int criticalRate = 0;
    int basicAttackBonus = 0;
    float criticalDamage = 0;
    float moveSpeed = 0;  // 1'000'000 is 10 units a second.
    float attackSpeed = 0;
    float range = 0;  // Units.
    float sight = 0;  // Distance at which a monster notices the hero, in millionths of a unit.
    int64_t finalDamage = 1'000'000;   // Multiplies every kind of attack.
    int64_t summonDamage = 1'000'000;  // Multiplies the attacks of summoned fighters.
};
