#include "combat/fighters/shields.h"

BigInt Shields::Absorb(BigInt damage) {
    size_t used = 0;
    for (; used < shields_.size(); ++used) {
        Shield& shield = shields_[used];
        if (shield.value > damage) {
            shield.value -= damage;
            damage = 0;
            break;
        }
        damage -= shield.value;
    }
    shields_.erase(shields_.begin(), shields_.begin() + static_cast<std::ptrdiff_t>(used));
    return damage;
}

void Shields::Expire(float seconds) {
    std::erase_if(shields_, [&](Shield& shield) { return (shield.secondsLeft -= seconds) <= 0; });
}
