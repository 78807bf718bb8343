#pragma once

#include "battle/battle_mode.h"

// One stage. Won or lost, it begins the one that follows.
class StageMode : public BattleMode {
public:
    explicit StageMode(Battle& battle);

    BattlePlan Plan() const override;
    void SetUpEnemies() override;
    void SendWave() override;
    void EnemyFell(const Fighter& fallen) override;
    void Won() override;
    void Lost() override;

private:
    int stage_;
};
