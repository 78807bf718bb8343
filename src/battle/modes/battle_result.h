#pragma once

#include "engine/base/big_int.h"

// How a battle that a screen began has ended. What its kind doesn't count is 0.
struct BattleResult {
    enum class Outcome { Left, Won, Lost };

    bool Won() const { return outcome == Outcome::Won; }
    // Left before it was decided: there is nothing to report.
    bool Left() const { return outcome == Outcome::Left; }
    bool operator==(const BattleResult&) const = default;

    Outcome outcome = Outcome::Left;
    BigInt dealt, bestBlow, taken;
    int kills = 0;
    int steps = 0;                             // of an undying boss's health that were broken
    int heroPercent = 0, opponentPercent = 0;  // of their health at the end of a duel
    bool timeUp = false;                       // the clock has beaten the hero
};

// The key of what a beaten player is told to grow.
constexpr const char* DefeatAdvice(bool timeUp) {
    return timeUp ? "fail_timeout" : "fail_recommand";
}
