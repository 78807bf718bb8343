#pragma once

#include "data/rules/rates.h"
#include "engine/base/big_int.h"

// One hit, before the target's defense. Rates are in millionths.
struct Hit {
    BigInt attack;
    float criticalDamage = 0;  // The whole multiplier of a critical hit, in millionths.
    int criticalRate = 0;
    int pierce = 0;     // The rate of the target's defense that is ignored.
    int extraRate = 0;  // Extra damage as a rate of the hit's damage, shown separately; 0: none.
    int skillId = -1;   // The damage meter counts the hit for this skill; -1: none.
};

// Calculates critical hits and the effect of defense.
namespace Damage {

bool RollCritical(int rate);
// Multiplies the attack by `criticalDamage`, or by the minimum that the server sets if that is higher.
BigInt ApplyCritical(const BigInt& attack, float criticalDamage);
BigInt ApplyDefense(const BigInt& attack, const BigInt& defense, int pierce);
inline BigInt Scaled(const BigInt& value, const BigInt& rate) {
    return value * rate / FullRate;
}

}  // namespace Damage
