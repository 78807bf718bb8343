#pragma once

#include <vector>

#include "data/records/dungeons.h"
#include "data/records/robots.h"

// What client and server both work out about dungeons.
namespace DungeonRules {

constexpr int AwakeningSlots = 6;  // the first levels of the awakening's trial open one each

// Returns null if the dungeon has no such level.
const nDiffRew* Level(const dDungeonInfo& dungeon, int level);

// Returns the rewards of `wins` wins of a level. A bonus of 0.2 adds 20 %, rounded down for each win.
std::vector<nGoods> Rewards(const nDiffRew& level, float bonus, int wins = 1);

// Returns the rewards of sweeps. Gems and summon tickets come only with the first win of a level, or sweeps
// would pay for their own tickets.
std::vector<nGoods> SweepRewards(const nDiffRew& level, float bonus, int sweeps = 1);

// The one level of the robots' dungeon that is to be won next.
struct RobotTrial {
    int robot = 1;       // that it builds or raises
    int level = 1;       // counted over all robots
    bool ready = false;  // the newest robot has all the experience of its level, and there is more to win
};
RobotTrial NextRobotTrial(const std::vector<dSysRobot>& rows, const std::vector<cPlayRobot>& robots);

}  // namespace DungeonRules
