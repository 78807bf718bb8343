#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/robots.h"

// The guardian robots.
namespace DataHandler {

struct RobotState {
    // Keys are types, from 1 without gaps, so that the last state is that of the newest robot.
    OrderedMap<int, dSysRobot> rows;
    OrderedMap<int, cPlayRobot> states;
};
extern RobotState robots;

void LoadRobotTable(std::vector<dSysRobot> rows);
void SetRobotStates(std::vector<cPlayRobot> states);

const cPlayRobot* GetNewestRobot();  // Null only before the player is loaded.
const cPlayRobot* GetRobotState(int type);
void SetRobotState(cPlayRobot robot);
const dSysRobot& GetRobotRow(int type);
std::vector<dAbility> GetRobotAbilities(const cPlayRobot& robot);
int GetRobotTotalLevel();
// Returns the version (the level of a single robot) that belongs to a level of the robot lab. The lab's
// levels are numbered on from one robot to the next.
int GetRobotVersion(int dungeonLevel);

}  // namespace DataHandler
