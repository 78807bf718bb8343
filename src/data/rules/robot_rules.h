#pragma once

#include "data/records/robots.h"

// The rules for robots and their mine, which client and server share.
namespace RobotRules {

constexpr int ExpPerEnhancement = 20;      // The experience that a robot gets from one enhancement.
constexpr int MineSeconds = 24 * 60 * 60;  // After this time the mine is full.

const dSysRobotLevels* FindLevel(const dSysRobot& kind, int level);  // Null if there is no such level.

cPlayRobot Enhanced(cPlayRobot robot, const dSysRobotLevels& level);  // Adds one enhancement.

int MinedSeconds(const cPlayMine& mine, DateTime now);
int MinedBolts(const cPlayMine& mine, const dSysMine& level, DateTime now);  // Counts whole minutes only.

}  // namespace RobotRules
