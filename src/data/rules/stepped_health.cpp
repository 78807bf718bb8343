#include "data/rules/stepped_health.h"

#include <algorithm>

// Each step has at least 1 health, because ApplyHit and Fraction divide by it.
SteppedHealth::SteppedHealth(std::vector<BigInt> steps) : steps_(std::move(steps)) {
    if (steps_.empty()) steps_.emplace_back();
    for (BigInt& health : steps_) health = std::max(health, BigInt(1));
    remaining_ = StepHealth();
}

int SteppedHealth::RowIndex() const {
    return std::min(brokenSteps_, int(steps_.size()) - 1);
}

float SteppedHealth::Fraction() const {
    return (remaining_ * 10'000 / StepHealth()).ToFloat() / 10'000;
}

bool SteppedHealth::ApplyHit(BigInt damage) {
    const int stepBefore = brokenSteps_;
    while (damage >= remaining_ && brokenSteps_ < int(steps_.size())) {
        damage -= remaining_;
        ++brokenSteps_;
        remaining_ = StepHealth();
    }
    // All steps after the table's end have the same health, so a division finds how many of them the hit
    // breaks.
    if (damage >= remaining_) {
        damage -= remaining_;
        const BigInt stepHealth = StepHealth();
        brokenSteps_ = (BigInt(brokenSteps_) + 1 + damage / stepHealth).ToInt();
        remaining_ = stepHealth;
        damage %= stepHealth;
    }
    remaining_ -= damage;
    return brokenSteps_ != stepBefore;
}
