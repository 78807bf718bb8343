#pragma once

#include <vector>

#include "data/records/dungeons.h"
#include "data/records/robots.h"

// The rules for dungeons, which client and server share.
namespace DungeonRules {

// The slots for awakening abilities. Each of the first six levels of the Trial of Awakening unlocks one.
constexpr int AwakeningSlots = 6;

// Returns null if the dungeon has no such level.
const nDiffRew* FindLevel(const dDungeonInfo& dungeon, int level);

// Returns the rewards for winning a level `wins` times. A bonus of 0.2 adds 20 %, rounded down for each win.
std::vector<nGoods> Rewards(const nDiffRew& level, float bonus, int wins = 1);

// Returns the rewards of sweeps, which win a level without a fight. They contain no gems or summon tickets,
// which only the first win of a level gives. Otherwise the gems from a sweep could buy the ticket for the
// next sweep.
std::vector<nGoods> SweepRewards(const nDiffRew& level, float bonus, int sweeps = 1);

// The next level of the robot lab.
struct RobotDungeonLevel {
    int robot = 1;  // The robot that a win builds or levels up.
    int level = 1;  // The lab has a level for each level of each robot, one robot after the other.
    // True if the level exists and the newest robot has gained all experience of its own level. The first
    // level needs no robot.
    bool isUnlocked = false;
};
RobotDungeonLevel NextRobotDungeonLevel(const std::vector<dSysRobot>& rows,
                                        const std::vector<cPlayRobot>& robots);

}  // namespace DungeonRules
