#pragma once

#include "battle/battle_mode.h"

// One stage. A victory leads to the next stage, or to the same one if the player repeats it. A defeat leads
// back to the previous one, if there is one.
class StageMode : public BattleMode {
public:
    explicit StageMode(Battle& battle);

    BattleSetup Setup() const override;
    void SetUpEnemies() override;
    void SendWave() override;
    void OnEnemyDied(const Fighter& enemy) override;
    void OnWon() override;
    void OnLost() override;

private:
    int stage_;
};
