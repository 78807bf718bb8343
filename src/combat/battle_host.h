#pragma once

#include "engine/base/big_int.h"

class Fighter;

// The battle around the fight: it hears what happens to the fighters.
class BattleHost {
public:
    virtual ~BattleHost() = default;

    virtual void BlowLanded(const Fighter& monster) = 0;  // on the hero
    virtual void EnemyFell(const Fighter& fallen) = 0;    // a monster, or the opponent in a duel
    virtual void HeroFell() = 0;
    virtual void DamageTaken(const Fighter& struck, const BigInt& damage) = 0;  // what its shields let pass
    virtual void HealthChanged(const Fighter& fighter) = 0;
    virtual void SkillCast() = 0;  // by the player's hero
    virtual void Shake(float seconds, float strength, int vibrato) = 0;
};
