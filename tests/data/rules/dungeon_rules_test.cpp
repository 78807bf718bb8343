#include "data/rules/dungeon_rules.h"

#include <gtest/gtest.h>

namespace {

// Each robot has three levels, and the first one is complete.
TEST(DungeonRules, TheRobotLabGoesOnWithTheNextTypeInAnyOrderOfTheTable) {
    for (const std::vector<int>& types : {std::vector{1, 2}, {2, 1}, {1, 1, 2, 2}}) {
        std::vector<dSysRobot> rows;
        for (const int type : types) rows.push_back({type, std::vector<dSysRobotLevels>(3, {.maxExp = 5})});
        const auto next = DungeonRules::NextRobotDungeonLevel(rows, {{.type = 1, .lv = 3, .exp = 5}});
        EXPECT_EQ(next.robot, 2);
        EXPECT_EQ(next.level, 4);
        EXPECT_TRUE(next.isUnlocked);
    }
}

}  // namespace
