#pragma once

#include "battle/modes/side_mode.h"
#include "data/records/tower.h"

// A floor of the tower: the waves that the server sent, against the clock. Its result comes at once, and it
// goes back to the stages by itself.
class TowerMode : public SideMode {
public:
    TowerMode(Battle& battle, int area, int floor, nTowerJoinReturn waves);  // both from 0

    BattlePlan Plan() const override;
    void SetUpEnemies() override;
    void SendWave() override;
    void Won() override;

private:
    void Closed() override { Leave(); }

    int area_, floor_;
    nTowerJoinReturn waves_;
};
