#pragma once

#include "battle/battle_mode.h"

// Stage after stage.
class StageMode : public BattleMode {
public:
    using BattleMode::BattleMode;
    void OneSecond(int left) override;
    void SummonWave() override;
    void ShowWave() override;
    void EnemyDied(Rank cls, int monsterId, Vec3 position) override;
    void Won() override;
    void Lost() override;
};
