/*
 * Declares the robot store: the table of robots by type, the player's own robots and the calls
 * that raise the newest one.
 */
#pragma once

#include <vector>

#include "data/records/robots.h"

// The guardian robots.
namespace DataHandler {

struct RobotState {
    OrderedMap<int, dSysRobot> sysRobot;  // by type, from 1
    OrderedMap<int, cPlayRobot> playRobot;
};
extern RobotState robots;

// A short name for the same map inside `robots`, not a copy, so a change through either is seen in
// both.
inline auto& playRobot = robots.playRobot;

void LoadSysRobot(const std::vector<dSysRobot>& rows);
void LoadPlayRobot(const std::vector<cPlayRobot>& records);

const cPlayRobot* GetMaxRobot();  // the newest one
const OrderedMap<int, cPlayRobot>& GetPlayRobots();
const cPlayRobot* GetPlayRobot(int type);
void SetPlayRobot(int type, cPlayRobot robot);
const dSysRobot& GetSysRobot(int type);
const dSysRobot& GetSysGuardian(int type);
const OrderedMap<int, dSysRobot>& GetSysGuardians();
void AddExpRobot();
void AddLevelRobot();
int GetRobotTotalLevel();

}  // namespace DataHandler
