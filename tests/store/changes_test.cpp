#include "store/changes.h"

#include <gtest/gtest.h>

#include <optional>

TEST(Changes, ReachWhoeverListensAndNobodyElse) {
    Changes::Report(Change::LevelUp, 1);  // nobody there
    int first = 0, second = 0;
    ListenerGuard a = Changes::Listen(Change::LevelUp, [&](int level) { first = level; });
    {
        ListenerGuard b = Changes::Listen(Change::LevelUp, [&](int level) { second = level; });
        Changes::Report(Change::LevelUp, 2);
    }
    Changes::Report(Change::LevelUp, 3);
    Changes::Report(Change::Experience, 4);
    EXPECT_EQ(first, 3);
    EXPECT_EQ(second, 2);
}

TEST(Changes, ListenersMayLeaveAndJoinWhileBeingTold) {
    std::optional<ListenerGuard> gone, joined;
    int told = 0;
    ListenerGuard first = Changes::Listen(Change::Looks, [&](int) {
        gone.reset();
        if (!joined) joined = Changes::Listen(Change::Looks, [&](int) { told += 100; });
    });
    gone = Changes::Listen(Change::Looks, [&](int) { told++; });
    Changes::Report(Change::Looks);
    EXPECT_EQ(told, 0);
    Changes::Report(Change::Looks);
    EXPECT_EQ(told, 100);
}
