#pragma once

#include <vector>

#include "engine/base/big_int.h"

// A boss that can't die: its health goes on from step to step of a table, and beyond it with the last one.
class SteppedHealth {
public:
    explicit SteppedHealth(std::vector<BigInt> steps);
    bool Take(BigInt damage);  // true when it has come to another step

    int Steps() const { return step_; }  // completed ones
    int Row() const;                     // of the table, in use
    const BigInt& Left() const { return left_; }
    const BigInt& Whole() const { return steps_[size_t(Row())]; }
    float Filled() const;

private:
    std::vector<BigInt> steps_;
    int step_ = 0;
    BigInt left_;
};
