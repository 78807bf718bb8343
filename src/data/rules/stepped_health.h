#pragma once

#include <vector>

#include "engine/base/big_int.h"

// The health of a boss that can't die. A table has the health of each step; after its end the last row
// repeats.
class SteppedHealth {
public:
    explicit SteppedHealth(std::vector<BigInt> steps);
    bool Take(BigInt damage);  // Returns true if a step was completed.

    int Steps() const { return step_; }
    int Row() const;  // The current row of the table.
    const BigInt& Left() const { return left_; }
    const BigInt& Whole() const { return steps_[size_t(Row())]; }
    float Filled() const;

private:
    std::vector<BigInt> steps_;
    int step_ = 0;
    BigInt left_;
};
