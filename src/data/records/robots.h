#pragma once

#include <array>
#include <vector>

#include "data/records/effects.h"
#include "engine/base/fields.h"

// A robot's level with its three abilities.
struct dSysRobotLevels {
    struct RobotStat {
        eEffectType abilityType = eEffectType::None;
        int abilityMinValue = 0;
        int abilityMaxValue = 0;
    };
    RobotStat Stat(int n) const {
        auto i = size_t(n);
        return {static_cast<eEffectType>(abilityType[i]), abilityMinValue[i], abilityMaxValue[i]};
    }

    int lv = 0;
    int maxExp = 0;
    int buyingCnt = 0;
    std::array<int, 3> abilityType{};
    std::array<int, 3> abilityMinValue{};
    std::array<int, 3> abilityMaxValue{};
    FIELDS(lv, maxExp, buyingCnt, (abilityType, "abilityType#"), (abilityMinValue, "abilityMinValue#"),
           (abilityMaxValue, "abilityMaxValue#"))
};

// A guardian robot.
struct dSysRobot {
    int type = 0;  // from 1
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

// The mine in which bolts gather.
struct cPlayMine {
    int lv = 0;
    int type = 0;
    DateTime getAt;  // last collection
    FIELDS(lv, type, getAt)
};

struct dSysMine {
    int lv = 0;
    int boltCnt = 0;  // bolts a minute
    FIELDS(lv, boltCnt)
};

struct nRobotData {
    int type = 0;  // of the robot
    int cnt = 0;   // bolts that the device sees in the mine
    FIELDS(type, cnt)
};
