/*
 * The answers for the tower: JoinFloor gets waves and monsters, ReportFloor gets currencies and
 * the tower's state.
 */
#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/tower.h"

struct nTowerJoinReturn {
    std::vector<dTowerWave> waves;
    std::vector<dTowerMon> monsters;
    FIELDS(waves, monsters)
};

struct nTowerResultReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cTowerPlay> playTower;
    FIELDS(playCurrency, playTower)
};
