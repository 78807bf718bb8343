/*
 * Holds the answer after a dungeon, one type for all kinds of dungeon.
 */
#pragma once

#include <vector>

#include "data/records/awakening.h"
#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/dungeons.h"
#include "data/records/goods.h"
#include "data/records/robots.h"

/* The fields for the kinds of dungeon are optional, so an answer can leave out those that it
   doesn't concern. A new kind needs its own field here and in FIELDS. */
struct nDungeonResultReturn {
    std::optional<cGoodsData> playCurrency;
    Rows<nGoods> result;
    std::optional<cPlayerDungeonInfo> playDgGold;
    std::optional<cPlayerDungeonInfo> playDgReinStone;
    std::optional<cPlayerDungeonInfo> playDgPet;
    std::optional<cPlayerDungeonInfo> playDgAwakenStone;
    std::optional<cPlayerDungeonInfo> playDgAwaken;
    std::optional<cPlayerDungeonInfo> playDgRelic;
    /* The awakening and the robot have a state of their own beside their dungeon's record,
       playDgAwaken or playDgRobot. */
    std::optional<cAwakenData> playAwaken;
    std::optional<cPlayerDungeonInfo> playDgRobot;
    std::optional<cPlayRobot> playRobot;
    std::optional<cPlayMine> playMine;
    FIELDS(playCurrency, result, playDgGold, playDgReinStone, playDgPet, playDgAwakenStone, playDgAwaken,
           playDgRelic, playAwaken, playDgRobot, playRobot, playMine)
};
