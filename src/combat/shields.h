#pragma once

#include <vector>

#include "engine/base/big_int.h"

// What a fighter's shields still take off its damage.
class Shields {
public:
    void Add(float seconds, const BigInt& value) { shields_.push_back({value, seconds}); }
    BigInt Absorb(BigInt damage);  // the oldest first; what passes
    bool Expire(float seconds);    // true when the last one has just run out
    void Clear() { shields_.clear(); }
    int Count() const { return static_cast<int>(shields_.size()); }

private:
    struct Shield {
        BigInt value;
        float remainingTime;
    };
    std::vector<Shield> shields_;
};
