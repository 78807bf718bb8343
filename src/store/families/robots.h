#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/robots.h"

// The guardian robots.
namespace DataHandler {

struct RobotState {
    OrderedMap<int, dSysRobot> rows;     // Keys are types, from 1.
    OrderedMap<int, cPlayRobot> states;  // Has no gaps, so that the last one is the newest robot.
};
extern RobotState robots;

void LoadRobotTable(const std::vector<dSysRobot>& rows);
void SetRobotStates(const std::vector<cPlayRobot>& states);

const cPlayRobot* GetNewestRobot();  // Null only before the player is loaded.
const cPlayRobot* GetRobotState(int type);
void SetRobotState(int type, cPlayRobot robot);
const dSysRobot& GetRobotRow(int type);
std::vector<dAbility> GetRobotAbilities(const cPlayRobot& robot);
int GetRobotTotalLevel();
// Returns the version (the level of a single robot) that belongs to a level of the robot lab. The lab's
// levels are numbered on from one robot to the next.
int GetRobotVersion(int dungeonLevel);

}  // namespace DataHandler
