/*
 * Keeps the robot table and the player's robots, both by type from 1. The newest robot is looked
 * up under the map's size, which holds as long as the types owned have no gaps: with three robots
 * it is type 3. Experience and levels go to that robot alone.
 */
#include "data/store/robots.h"

#include "data/store/rows.h"

namespace DataHandler {

void LoadSysRobot(const std::vector<dSysRobot>& rows) {
    robots.sysRobot.Clear();
    for (auto& row : rows)
        if (row.type > 0) robots.sysRobot.Set(row.type, row);
}

void LoadPlayRobot(const std::vector<cPlayRobot>& records) {
    for (auto& record : records) SetPlayRobot(record.type, record);
    // An empty answer still leaves the player a first robot. It is set directly, not through
    // SetPlayRobot, so `have` isn't raised for it.
    if (records.empty()) playRobot.Set(1, {.type = 1});
}

const cPlayRobot* GetMaxRobot() {
    return playRobot.Find(playRobot.Size());
}

const OrderedMap<int, cPlayRobot>& GetPlayRobots() {
    return playRobot;
}

const cPlayRobot* GetPlayRobot(int type) {
    return playRobot.Find(type);
}

void SetPlayRobot(int type, cPlayRobot robot) {
    if (type <= 0) return;
    // Whatever the record said, a robot that is set counts as owned.
    robot.have = true;
    playRobot.Set(type, robot);
}

const dSysRobot& GetSysRobot(int type) {
    return RowOf(robots.sysRobot, type, "robot");
}

const dSysRobot& GetSysGuardian(int type) {
    return GetSysRobot(type);
}

const OrderedMap<int, dSysRobot>& GetSysGuardians() {
    return robots.sysRobot;
}

void AddExpRobot() {
    cPlayRobot* robot = playRobot.Find(playRobot.Size());
    if (!robot) return;
    // Level 1 is entry 0 of the levels.
    const auto* level = RowAt(GetSysRobot(robot->type).levels, robot->lv - 1);
    // Experience stops at the level's maxExp and doesn't raise the level by itself; that is up to
    // AddLevelRobot.
    if (level && robot->exp < level->maxExp) robot->exp++;
}

void AddLevelRobot() {
    if (cPlayRobot* robot = playRobot.Find(playRobot.Size())) robot->lv++;
}

int GetRobotTotalLevel() {
    int sum = 0;
    for (auto& [type, robot] : playRobot) sum += robot.lv;
    return sum;
}

}  // namespace DataHandler
