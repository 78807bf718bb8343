#pragma once

#include "battle/modes/side_mode.h"
#include "battle/spawn_order.h"

// A floor of the tower: waves against the clock.
class TowerMode : public SideMode {
public:
    using Waves = std::function<void(int wave, SpawnOrders& orders)>;  // what the floor sends
    TowerMode(BattleParts& battle, Waves waves, Ended ended)
        : SideMode(battle, {.seconds = 1.5f, .question = 973}, std::move(ended)), waves_(std::move(waves)) {}
    void OneSecond(int left) override;
    void TimeOut() override { BattleMode::TimeOut(); }
    void SummonWave() override;
    void ShowWave() override;
    void EnemyDied(Rank cls, int monsterId, Vec3 position) override;

private:
    Waves waves_;
};
