/*
 * Stores the robots' table rows and the player's states under types that run from 1 without gaps.
 * IsInSequence guards what both maps accept, so the number of states is also the type of the
 * newest robot. A state accepted by SetRobotState refreshes the strength and is reported as a
 * change.
 */
#include "store/families/robots.h"

#include <algorithm>

#include "data/rules/robot_rules.h"
#include "store/changes.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// Returns whether a row of this type leaves no gap before it.
bool IsInSequence(const auto& rows, int type) {
    // With two rows, types 1 to 3 pass: 1 and 2 replace a row, and 3 extends the map.
    return type > 0 && type <= rows.Size() + 1;
}

}  // namespace

void LoadRobotTable(std::vector<dSysRobot> rows) {
    robots.rows.Clear();
    std::ranges::stable_sort(rows, {}, &dSysRobot::type);
    for (auto& row : rows)
        if (IsInSequence(robots.rows, row.type)) robots.rows.Set(row.type, row);
}

void SetRobotStates(std::vector<cPlayRobot> states) {
    const Hold delay = DelayStrength();
    // With an empty map, type 2 would be refused if it came before type 1.
    std::ranges::sort(states, {}, &cPlayRobot::type);
    for (auto& state : states) SetRobotState(state);
    // Keeps GetNewestRobot from returning null when no state was accepted.
    if (robots.states.IsEmpty()) robots.states.Set(1, {.type = 1});
}

const cPlayRobot* GetNewestRobot() {
    return robots.states.Find(robots.states.Size());
}

const cPlayRobot* GetRobotState(int type) {
    return robots.states.Find(type);
}

void SetRobotState(cPlayRobot robot) {
    if (!IsInSequence(robots.states, robot.type)) return;
    robot.have = robot.lv > 0;  // The server sends the first robot from the start, with level 0.
    robots.states.Set(robot.type, robot);
    RefreshStrength();
    Changes::Report(Change::Robots);
}

const dSysRobot& GetRobotRow(int type) {
    return RowOf(robots.rows, type, "robot");
}

// Within a level, an ability grows from its minimum to its maximum in five steps.
std::vector<dAbility> GetRobotAbilities(const cPlayRobot& robot) {
    constexpr int steps = 5;
    const dSysRobot* row = robots.rows.Find(robot.type);
    const dSysRobotLevels* level = row ? RowAt(row->levels, robot.lv - 1) : nullptr;
    std::vector<dAbility> abilities;
    for (int slot = 0; level && slot < int(level->abilityType.size()); slot++) {
        const auto [type, min, max] = level->Stat(slot);
        // With a minimum of 100 and a maximum of 200, a step is worth 20, so an exp of three times
        // ExpPerEnhancement gives 160.
        abilities.push_back({type, min + (max - min) / steps * (robot.exp / RobotRules::ExpPerEnhancement)});
    }
    return abilities;
}

int GetRobotTotalLevel() {
    int sum = 0;
    for (auto& [type, robot] : robots.states) sum += robot.lv;
    return sum;
}

int GetRobotVersion(int dungeonLevel) {
    // With 100 levels per robot, lab level 130 is past the first robot, so 100 is taken off and 30
    // is returned. Level 100 still belongs to the first robot.
    for (auto& [type, row] : robots.rows) {
        const int robotLevels = int(row.levels.size());
        if (dungeonLevel <= robotLevels) break;
        dungeonLevel -= robotLevels;
    }
    return dungeonLevel;
}

}  // namespace DataHandler
