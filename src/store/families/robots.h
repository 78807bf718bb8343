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

const cPlayRobot* GetNewestRobot();  // the newest one
const cPlayRobot* GetPlayRobot(int type);
void SetPlayRobot(int type, cPlayRobot robot);
const dSysRobot& GetRobotRow(int type);
std::vector<dAbility> GetRobotAbilities(const cPlayRobot& robot);  // at its level and experience
int GetRobotTotalLevel();
int GetVersionFromLab(int level);  // that a level of the lab brings, which is counted over all robots

}  // namespace DataHandler
