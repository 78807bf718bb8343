#include "combat/hit.h"

#include <algorithm>

#include "data/store/player.h"
#include "engine/base/random.h"

namespace Damage {

// The defence that halves an attack.
constexpr int HalvingDefence = 15198;

bool IsCritical(int icrtrate) {
    return icrtrate > 0 && Dice().Chance(icrtrate);
}

BigInt CalcCrtDam(const BigInt& biatk, float fcrtdam) {
    const int least = DataHandler::Const->DefaultCrtDam;
    return Part(biatk, float(least) >= fcrtdam ? BigInt(least) : BigInt(double(fcrtdam)));
}

BigInt AfterDefence(const BigInt& atk, const BigInt& def, int pierce) {
    if (def.Sign() <= 0) return atk;
    const BigInt left = Part(def, Rate - std::min(pierce, Rate));
    const BigInt reduction = left * Rate / (left + HalvingDefence);
    return atk - Part(atk, reduction);
}

}  // namespace Damage
