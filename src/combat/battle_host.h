#pragma once

#include "combat/creature_class.h"
#include "engine/base/big_int.h"

class Fighter;
class Hero;

// The battle around the fight: it hears what happens to the fighters.
class BattleHost {
public:
    virtual ~BattleHost() = default;

    virtual void DieEnemy(eCreatureClass cls, int index) = 0;
    virtual void DieFriendly() = 0;
    virtual void AddDamageRecord(bool bfriendly, const BigInt& bidmg, float flefthp) = 0;
    virtual void ShowHealth(const Fighter& fighter, float left) = 0;
    virtual void HeroEnters(Hero& hero) = 0;  // its looks, companions and cooldowns begin anew
    virtual void Shake(float seconds, float strength, int vibrato) = 0;

    // For the developers' meters.
    virtual void SetTotalDamage(const BigInt& dam, int id) = 0;  // of a skill
    virtual void SetNormalDamage(const BigInt& dam) = 0;         // of a normal attack, before defence
};
