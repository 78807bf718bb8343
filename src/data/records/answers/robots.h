/*
 * The answers for robots and their mine. UpgradeMine and CollectBolts share nMineGetReturn.
 */
#pragma once

#include "data/records/currencies.h"
#include "data/records/robots.h"

struct nRobotEnhanceReturn {
    std::optional<cPlayRobot> playRobot;
    std::optional<cGoodsData> playCurrency;
    FIELDS(playRobot, playCurrency)
};

struct nMineGetReturn {
    std::optional<cPlayMine> playMine;
    std::optional<cGoodsData> playCurrency;
    FIELDS(playMine, playCurrency)
};
