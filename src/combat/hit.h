#pragma once

#include "engine/base/big_int.h"

// One blow, before the target's defence. Rates are millionths.
struct Hit {
    BigInt atk;
    float crtDam = 0;  // the whole multiplier of a critical one
    int crtRate = 0;
    int pierce = 0;
    int addRate = 0;  // of a second, separately shown part; 0 is none
    int id = -1;      // of the skill, for the damage meter
};

// What critical hits do, and what defence leaves of an attack.
namespace Damage {

constexpr int Rate = 1'000'000;

bool IsCritical(int icrtrate);                          // throws the dice
BigInt CalcCrtDam(const BigInt& biatk, float fcrtdam);  // never below the server's own multiplier
BigInt AfterDefence(const BigInt& atk, const BigInt& def, int pierce);
inline BigInt Part(const BigInt& value, const BigInt& rate) {
    return value * rate / Rate;
}

}  // namespace Damage
