#pragma once

#include <vector>

#include "engine/base/big_int.h"

// The health of a boss that can't die. A table has the health of each step; after its end the last row
// repeats.
class SteppedHealth {
public:
    explicit SteppedHealth(std::vector<BigInt> steps);
    bool ApplyHit(BigInt damage);  // Returns true if a step was broken.

    int BrokenSteps() const { return brokenSteps_; }
    int RowIndex() const;  // The current row of the table.
    const BigInt& Remaining() const { return remaining_; }
    const BigInt& StepHealth() const { return steps_[size_t(RowIndex())]; }
    float Fraction() const;  // The part of the current step's health that remains.

private:
    std::vector<BigInt> steps_;
    int brokenSteps_ = 0;
    BigInt remaining_;
};
