#include "combat/hit.h"

#include <algorithm>

#include "data/rules/damage_rules.h"
#include "engine/base/random.h"
#include "store/families/player.h"

namespace Damage {

bool RollCritical(int rate) {
    return rate > 0 && Dice().Chance(rate);
}

BigInt Critical(const BigInt& attack, float multiplier) {
    const int minMultiplier = DataHandler::Const->DefaultCrtDam;
    return Part(attack,
                float(minMultiplier) >= multiplier ? BigInt(minMultiplier) : BigInt(double(multiplier)));
}

BigInt AfterDefense(const BigInt& attack, const BigInt& defense, int pierce) {
    if (defense.Sign() <= 0) return attack;
    const BigInt remainingDefense = Part(defense, Rate - std::min(pierce, Rate));
    const BigInt reduction = remainingDefense * Rate / (remainingDefense + DamageRules::HalvingDefense);
    return attack - Part(attack, reduction);
}

}  // namespace Damage
