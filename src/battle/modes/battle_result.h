#pragma once

#include "engine/base/big_int.h"

// The result of a battle that a screen has begun. Values that this kind of battle doesn't count are 0.
struct BattleResult {
    enum class Outcome { Abandoned, Won, Lost };

    bool IsWon() const { return outcome == Outcome::Won; }
    // The player has left before the end, so there is nothing to report.
    bool IsAbandoned() const { return outcome == Outcome::Abandoned; }
    bool operator==(const BattleResult&) const = default;

    Outcome outcome = Outcome::Abandoned;
    BigInt damageDealt, highestHit, damageTaken;
    int kills = 0;
    int brokenSteps = 0;  // Steps of an endless boss's health that were broken.
    // The two fighters' remaining health at the end of a duel.
    int heroHealthPercent = 0, opponentHealthPercent = 0;
};
