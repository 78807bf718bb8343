#pragma once

#include "battle/modes/endless_boss_mode.h"

// The arcade's score attack, with the bonuses of the season. Its boss taunts but doesn't attack.
class ArcadeMode : public EndlessBossMode {
public:
    explicit ArcadeMode(Battle& battle);

    BattleSetup Setup() const override;
    void OnBegin() override;
    void SetUpEnemies() override;
    void ShowTime(int seconds) override;
    void OnDamageTaken(const Fighter& target, const BigInt& damage) override;

private:
    void ShowNumbers() override;

    bool canTaunt_ = false;  // The boss taunts at most once a second.
};
