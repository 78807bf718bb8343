/*
 * Checks that a report calls the listeners of its own kind while their guards live, and that a
 * listener may remove and add others during a report.
 */
#include "store/changes.h"

#include <gtest/gtest.h>

#include <optional>

TEST(Changes, ReachOnlyTheirListeners) {
    Changes::Report(Change::LevelUp, 1);  // Nobody listens yet.
    int first = 0, second = 0;
    ListenerGuard firstListener = Changes::Listen(Change::LevelUp, [&](int level) { first = level; });
    {
        ListenerGuard secondListener = Changes::Listen(Change::LevelUp, [&](int level) { second = level; });
        Changes::Report(Change::LevelUp, 2);
    }
    Changes::Report(Change::LevelUp, 3);
    Changes::Report(Change::Experience, 4);
    EXPECT_EQ(first, 3);
    // The inner guard ended with its block, so the report of 3 missed this listener.
    EXPECT_EQ(second, 2);
}

TEST(Changes, ListenersCanBeRemovedAndAddedDuringAReport) {
    std::optional<ListenerGuard> removed, added;
    int calls = 0;
    ListenerGuard first = Changes::Listen(Change::Looks, [&](int) {
        removed.reset();
        if (!added) added = Changes::Listen(Change::Looks, [&](int) { calls += 100; });
    });
    removed = Changes::Listen(Change::Looks, [&](int) { calls++; });
    Changes::Report(Change::Looks);
    // The removed listener is skipped even in the running report, and the added one waits for the
    // next.
    EXPECT_EQ(calls, 0);
    Changes::Report(Change::Looks);
    EXPECT_EQ(calls, 100);
}
