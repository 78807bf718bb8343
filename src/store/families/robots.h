#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/robots.h"

// The guardian robots.
namespace DataHandler {

struct RobotState {
    OrderedMap<int, dSysRobot> rows;  // Keys are types, from 1.
    OrderedMap<int, cPlayRobot> states;
};
extern RobotState robots;

void LoadRobotTable(const std::vector<dSysRobot>& rows);
void LoadPlayRobot(const std::vector<cPlayRobot>& states);

const cPlayRobot* GetNewestRobot();
const cPlayRobot* GetPlayRobot(int type);
void SetPlayRobot(int type, cPlayRobot robot);
const dSysRobot& GetRobotRow(int type);
std::vector<dAbility> GetRobotAbilities(const cPlayRobot& robot);
int GetRobotTotalLevel();
bool AreRobotsComplete();  // Returns whether all robots have their highest level and experience.
// Returns the level of a single robot for a level of the robots' dungeon, which counts the levels of all
// robots.
int GetRobotVersion(int dungeonLevel);

}  // namespace DataHandler
