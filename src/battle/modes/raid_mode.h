#pragma once

#include "battle/modes/endless_boss_mode.h"

// The guild's raid. Its boss hits the hero at any distance, and harder with each step of its health that is
// broken.
class RaidMode : public EndlessBossMode {
public:
    explicit RaidMode(Battle& battle);

    BattleSetup Setup() const override;
    void SetUpEnemies() override;
    void SendWave() override { Attack(); }
    void OnWon() override;
    void OnLost() override;

private:
    void ShowNumbers() override;
    Routine Attack();
};
