/*
 * Lets shields take damage in the order they were added, and drops those used up or expired.
 */
#include "combat/fighters/shields.h"

BigInt Shields::Absorb(BigInt damage) {
    size_t usedUp = 0;
    for (; usedUp < shields_.size(); ++usedUp) {
        Shield& shield = shields_[usedUp];
        if (shield.value > damage) {
            // Shields of 30 and 50 against 40 damage leave one of 40.
            shield.value -= damage;
            damage = 0;
            break;
        }
        damage -= shield.value;
    }
    shields_.erase(shields_.begin(), shields_.begin() + static_cast<std::ptrdiff_t>(usedUp));
    return damage;
}

void Shields::Step(float dt) {
    std::erase_if(shields_, [&](Shield& shield) { return (shield.secondsRemaining -= dt) <= 0; });
}
