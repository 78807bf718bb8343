#pragma once

#include "data/records/robots.h"

// What client and server both work out about robots and their mine.
namespace RobotRules {

constexpr int ExpOfStep = 20;              // that one enhancement brings
constexpr int MineSeconds = 24 * 60 * 60;  // after which the mine is full

const dSysRobotLevels* LevelOf(const dSysRobot& kind, int level);  // null where there is no such level

cPlayRobot Enhanced(cPlayRobot robot, const dSysRobotLevels& level);  // by one step

int SecondsDug(const cPlayMine& mine, DateTime now);
int BoltsDug(const cPlayMine& mine, const dSysMine& level, DateTime now);  // in whole minutes

}  // namespace RobotRules
