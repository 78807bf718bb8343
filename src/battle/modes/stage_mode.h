#pragma once

#include "battle/battle_mode.h"

// One stage. After a victory or a defeat it begins the next stage.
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
