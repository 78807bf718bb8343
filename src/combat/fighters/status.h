#pragma once

#include <cstdint>

#include "engine/base/big_int.h"

// What a fighter brings to the field. Rates and speeds are millionths.
struct FighterStatus {
    BigInt attack;
    BigInt health;
    BigInt defense;
    int damageCut = 0;  // of every hit that it takes
    int pierce = 0;
    int criticalRate = 0;
    int blowBonus = 0;  // on its normal attack
    float criticalDamage = 0;
    float moveSpeed = 0;
    float attackSpeed = 0;
    float range = 0;  // units
    float sight = 0;  // millionths of a unit: how far a monster notices the hero
    int64_t finalDamage = 1'000'000;
    int64_t summonDamage = 1'000'000;
};
