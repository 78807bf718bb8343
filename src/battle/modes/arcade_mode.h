#pragma once

#include "battle/modes/endless_boss_mode.h"

// The arcade's score attack, with the bonuses of the season. Its boss taunts but doesn't attack.
class ArcadeMode : public EndlessBossMode {
public:
    explicit ArcadeMode(Battle& battle);

    BattlePlan Plan() const override;
    void Begun() override;
    void SetUpEnemies() override;
    void ShowTime(int seconds) override;
    void DamageTaken(const Fighter& target, const BigInt& damage) override;

private:
    void ShowFigures() override;

    bool mayTaunt_ = false;  // The boss taunts at most once a second.
};
