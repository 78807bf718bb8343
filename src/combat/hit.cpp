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
    const int least = DataHandler::Const->DefaultCrtDam;
    return Part(attack, float(least) >= multiplier ? BigInt(least) : BigInt(double(multiplier)));
}

BigInt AfterDefense(const BigInt& attack, const BigInt& defense, int pierce) {
    if (defense.Sign() <= 0) return attack;
    const BigInt left = Part(defense, Rate - std::min(pierce, Rate));
    const BigInt reduction = left * Rate / (left + DamageRules::HalvingDefense);
    return attack - Part(attack, reduction);
}

}  // namespace Damage
