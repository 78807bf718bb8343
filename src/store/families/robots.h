#pragma once

#include <vector>

#include "data/records/armor.h"
#include "data/records/robots.h"

// The guardian robots.
namespace DataHandler {

struct RobotState {
    OrderedMap<int, dSysRobot> rows;  // by type, from 1
    OrderedMap<int, cPlayRobot> plays;
};
extern RobotState robots;

void LoadRobots(const std::vector<dSysRobot>& rows);
void LoadPlayRobot(const std::vector<cPlayRobot>& records);

const cPlayRobot* GetNewestRobot();
const cPlayRobot* GetPlayRobot(int type);
void SetPlayRobot(int type, cPlayRobot robot);
const dSysRobot& GetRobotRow(int type);
std::vector<dAbility> GetRobotAbilities(const cPlayRobot& robot);  // at its level and experience
int GetRobotTotalLevel();
bool AreRobotsComplete();  // nothing takes bolts any more
// Returns the version of its robot that a lab level brings: the levels are counted over all robots.
int GetVersionFromLab(int level);

}  // namespace DataHandler
