#pragma once

#include <vector>

#include "engine/base/big_int.h"

// What a fighter's shields still take off its damage.
class Shields {
public:
    void Add(float seconds, const BigInt& value) { shields_.push_back({value, seconds}); }
    BigInt Absorb(BigInt damage);  // the oldest first; what passes
    void Expire(float seconds);
    void Clear() { shields_.clear(); }
    int Count() const { return int(shields_.size()); }

private:
    struct Shield {
        BigInt value;
        float secondsLeft;
    };
    std::vector<Shield> shields_;
};
