#pragma once

#include "engine/base/big_int.h"

// One blow, before the target's defense. Rates are millionths.
struct Hit {
    BigInt attack;
    float criticalDamage = 0;  // the whole multiplier of a critical one
    int criticalRate = 0;
    int pierce = 0;
    int extraRate = 0;  // of a second, separately shown part; 0 is none
    int skill = -1;     // whose damage it is, for the meter
};

// What critical hits do, and what defense leaves of an attack.
namespace Damage {

constexpr int Rate = 1'000'000;

bool RollCritical(int rate);
BigInt Critical(const BigInt& attack, float multiplier);  // never below the server's own multiplier
BigInt AfterDefense(const BigInt& attack, const BigInt& defense, int pierce);
inline BigInt Part(const BigInt& value, const BigInt& rate) {
    return value * rate / Rate;
}

}  // namespace Damage
