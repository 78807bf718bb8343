#pragma once

#include "battle/battle_mode.h"

// One stage. After a victory or a defeat it begins the next stage.
class StageMode : public BattleMode {
public:
    explicit StageMode(Battle& battle);

    BattlePlan Plan() const override;
    void SetUpEnemies() override;
    void SendWave() override;
    void EnemyFell(const Fighter& enemy) override;
    void Won() override;
    void Lost() override;

private:
    int stage_;
};
