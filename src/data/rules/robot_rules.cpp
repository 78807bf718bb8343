/*
 * Looks up robot levels, adds experience and turns the time since the mine was last emptied into
 * bolts.
 */
#include "data/rules/robot_rules.h"

#include <algorithm>

namespace RobotRules {

const dSysRobotLevels* FindLevel(const dSysRobot& kind, int level) {
    const bool exists = level >= 1 && level <= int(kind.levels.size());
    return exists ? &kind.levels[level - 1] : nullptr;
}

cPlayRobot Enhanced(cPlayRobot robot, const dSysRobotLevels& level) {
    // Experience beyond the level's maximum is lost.
    robot.exp = std::min(robot.exp + ExpPerEnhancement, level.maxExp);
    return robot;
}

int MinedSeconds(const cPlayMine& mine, DateTime now) {
    // Clamped before the cast, so a clock behind getAt gives 0 and a long absence a full day.
    return int(std::clamp<double>((now - mine.getAt).TotalSeconds(), 0, MineSeconds));
}

int MinedBolts(const cPlayMine& mine, const dSysMine& level, DateTime now) {
    return level.boltCnt * (MinedSeconds(mine, now) / 60);
}

}  // namespace RobotRules
