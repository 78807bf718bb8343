#pragma once

#include "battle/modes/side_mode.h"
#include "data/records/answers/tower.h"
#include "data/records/tower.h"

struct nGoods;

// A floor of the tower: the waves that the server sent, against the clock. Its result comes at once. A won
// floor stays in sight until its reward has been shown.
class TowerMode : public SideMode {
public:
    TowerMode(Battle& battle, int area, int floor, nTowerJoinReturn waves);  // both from 0

    void ShowReward(const std::vector<nGoods>& goods);  // that the server has paid; then the field closes

    BattlePlan Plan() const override;
    void SetUpEnemies() override;
    void SendWave() override;
    void Won() override;

private:
    int area_, floor_;
    nTowerJoinReturn waves_;
};
