#pragma once

#include "engine/base/big_int.h"

class Fighter;

// Receives what happens to the fighters, and shakes the camera. `Battle` and `TrainingField` implement it.
class BattleHost {
public:
    virtual ~BattleHost() = default;

    // `enemy` is a monster, or the opponent in a duel.
    virtual void OnEnemyDied(const Fighter& enemy) = 0;
    virtual void OnHeroDefeated() = 0;
    // `damage` doesn't include what shields have absorbed.
    virtual void OnDamageTaken(const Fighter& fighter, const BigInt& damage) = 0;
    virtual void OnHealthChanged(const Fighter& fighter) = 0;
    virtual void OnSkillCast() = 0;  // Only skills of the player's hero count.
    // `vibrato` is the number of swings a second.
    virtual void ShakeCamera(float seconds, float strength, int vibrato) = 0;
};
