#pragma once

#include "battle/modes/endless_boss_mode.h"

// The guild's raid. Its boss strikes the hero wherever that stands, harder with every step that was broken.
class RaidMode : public EndlessBossMode {
public:
    explicit RaidMode(Battle& battle);

    BattlePlan Plan() const override;
    void SetUpEnemies() override;
    void SendWave() override { Attack(); }
    void Won() override;
    void Lost() override;

private:
    void ShowFigures() override;
    Routine Attack();
};
