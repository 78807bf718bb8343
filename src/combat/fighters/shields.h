#pragma once

#include <vector>

#include "engine/base/big_int.h"

// The shields of a fighter. Each absorbs damage until it is used up or expires.
class Shields {
public:
    void Add(float seconds, const BigInt& value) { shields_.push_back({value, seconds}); }
    BigInt Absorb(BigInt damage);  // Uses the oldest shield first. Returns the damage that is left.
    void Step(float dt);           // Advances all shields, and removes those whose time is over.
    void Clear() { shields_.clear(); }
    int Count() const { return int(shields_.size()); }

private:
    struct Shield {
        BigInt value;
        float secondsRemaining;
    };
    std::vector<Shield> shields_;
};
