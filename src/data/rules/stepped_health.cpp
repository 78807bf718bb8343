#include "data/rules/stepped_health.h"

#include <algorithm>

// A step without health would never end a blow.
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
    const int before = step_;
    while (damage >= left_ && step_ < int(steps_.size())) {
        damage -= left_;
        ++step_;
        left_ = Whole();
    }
    // All steps beyond the table are alike, so a blow may take any number of them.
    if (damage >= left_) {
        damage -= left_;
        const BigInt whole = Whole();
        step_ = (BigInt(step_) + 1 + damage / whole).ToInt();
        left_ = whole;
        damage %= whole;
    }
    left_ -= damage;
    return step_ != before;
}
