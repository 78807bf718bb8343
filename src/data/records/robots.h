#pragma once

#include <array>
#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

// A level of a robot, with its three abilities. They grow from their minimum to their maximum with the
// robot's experience in the level.
struct dSysRobotLevels {
    struct RobotStat {
        eEffectType abilityType = eEffectType::None;
        int abilityMinValue = 0;
        int abilityMaxValue = 0;
    };
    RobotStat Stat(int index) const {
        auto i = size_t(index);
        return {static_cast<eEffectType>(abilityType[i]), abilityMinValue[i], abilityMaxValue[i]};
    }

    int lv = 0;
    int maxExp = 0;
    int buyingCnt = 0;  // The price in bolts of an enhancement, which adds experience.
    std::array<int, 3> abilityType{};
    std::array<int, 3> abilityMinValue{};
    std::array<int, 3> abilityMaxValue{};
    FIELDS(lv, maxExp, buyingCnt, (abilityType, "abilityType#"), (abilityMinValue, "abilityMinValue#"),
           (abilityMaxValue, "abilityMaxValue#"))
};

// A robot that accompanies the hero and gives him its abilities. It doesn't fight.
struct dSysRobot {
    int type = 0;  // Counts from 1.
    std::vector<dSysRobotLevels> levels;
    FIELDS(type, levels)

    static std::vector<dSysRobot> BuiltIn() { return {dSysRobot()}; }
};

struct cPlayRobot {
    int type = 0;
    int lv = 0;
    int exp = 0;
    bool have = false;
    FIELDS(type, lv, exp, have)
};

// The player's mine, which produces bolts.
struct cPlayMine {
    int lv = 0;
    int type = 0;    // Always 1, because there is only one mine.
    DateTime getAt;  // The time of the last collection, or when the first robot opened the mine.
    FIELDS(lv, type, getAt)
};

struct dSysMine {
    int lv = 0;
    int boltCnt = 0;  // Bolts per minute.
    FIELDS(lv, boltCnt)
};

struct nRobotData {
    int type = 0;  // The type of the robot. Requests for the mine name the newest one.
    int cnt = 0;   // The number of bolts in the mine, as the device shows it.
    FIELDS(type, cnt)
};
