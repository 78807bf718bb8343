#pragma once

#include "battle/modes/side_mode.h"
#include "data/records/answers/tower.h"
#include "data/records/tower.h"

struct nGoods;

// A floor of the tower: waves that the server has sent, against the clock. The tower's areas aren't those of
// the stages. The screen gets the result as soon as the fight is won. The field then stays visible until the
// reward was shown.
class TowerMode : public SideMode {
public:
    TowerMode(Battle& battle, int areaIndex, int floorIndex, nTowerJoinReturn floor);

    // Shows what the server has granted, and then fades the field out.
    void ShowReward(const std::vector<nGoods>& goods) override;

    BattleSetup Setup() const override;
    void SetUpEnemies() override;
    void SendWave() override;
    void OnWon() override;

private:
    int areaIndex_, floorIndex_;
    nTowerJoinReturn floor_;  // The floor's monsters and waves.
};
