/*
 * Works out critical hits and what defense leaves of an attack.
 */
#include "combat/hit.h"

#include <algorithm>

#include "data/rules/damage_rules.h"
#include "engine/base/random.h"
#include "store/families/player.h"

namespace Damage {

bool RollCritical(int rate) {
    return rate > 0 && GameRandom().Chance(rate);
}

BigInt ApplyCritical(const BigInt& attack, float criticalDamage) {
    const int minCriticalDamage = DataHandler::Const->DefaultCrtDam;
    return Scaled(attack, float(minCriticalDamage) >= criticalDamage ? BigInt(minCriticalDamage)
                                                                     : BigInt(double(criticalDamage)));
}

// With defense equal to HalvingDefense and no pierce, reduction is half of FullRate, so half the
// attack remains. Pierce is capped at FullRate, which leaves no defense and so the whole attack.
BigInt ApplyDefense(const BigInt& attack, const BigInt& defense, int pierce) {
    if (defense.Sign() <= 0) return attack;
    const BigInt remainingDefense = Scaled(defense, FullRate - std::min(pierce, FullRate));
    const BigInt reduction = remainingDefense * FullRate / (remainingDefense + DamageRules::HalvingDefense);
    return attack - Scaled(attack, reduction);
}

}  // namespace Damage
