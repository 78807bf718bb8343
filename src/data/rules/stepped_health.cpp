#include "data/rules/stepped_health.h"

#include <algorithm>

// With a step of 0 health, ApplyHit would never end.
SteppedHealth::SteppedHealth(std::vector<BigInt> steps) : steps_(std::move(steps)) {
    if (steps_.empty()) steps_.emplace_back();
    for (BigInt& health : steps_) health = std::max(health, BigInt(1));
    left_ = Whole();
}

int SteppedHealth::Row() const {
    return std::min(step_, int(steps_.size()) - 1);
}

float SteppedHealth::Filled() const {
    return (left_ * 10'000 / Whole()).ToFloat() / 10'000;
}

bool SteppedHealth::Take(BigInt damage) {
    const int stepBefore = step_;
    while (damage >= left_ && step_ < int(steps_.size())) {
        damage -= left_;
        ++step_;
        left_ = Whole();
    }
    // All steps after the table are equal, so a division finds how many of them the hit completes.
    if (damage >= left_) {
        damage -= left_;
        const BigInt stepHealth = Whole();
        step_ = (BigInt(step_) + 1 + damage / stepHealth).ToInt();
        left_ = stepHealth;
        damage %= stepHealth;
    }
    left_ -= damage;
    return step_ != stepBefore;
}
