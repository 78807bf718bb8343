/*
 * Checks that threads waiting for the disk share syncs, and that a failed sync is reported to the
 * caller. The function given to DiskSync plays the disk and returns whether it worked.
 */
#include "server/disk_sync.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>
#include <vector>

namespace {

TEST(DiskSync, ThreadsShareSyncsAndEachWaitsUntilItsChangeIsSafe) {
    std::atomic<uint64_t> written = 0, synced = 0;
    std::atomic<int> syncs = 0;
    DiskSync disk([&] {
        // The count is taken before the sleep, so a change made during a sync isn't taken for a
        // synced one.
        const uint64_t included = written;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        synced = included;
        syncs++;
        return true;
    });
    std::mutex mutex;
    std::vector<std::thread> players;
    for (int player = 0; player < 16; player++)
        players.emplace_back([&] {
            for (int n = 0; n < 25; n++) {
                // The lock keeps both counters in step, so change can be compared with synced. It
                // is released before waiting, so that other threads can join the same sync.
                std::unique_lock lock(mutex);
                written++;
                disk.CountChange();
                const uint64_t change = disk.ChangeCount();
                lock.unlock();
                EXPECT_TRUE(disk.WaitFor(change));
                EXPECT_GE(synced, change);
            }
        });
    for (std::thread& player : players) player.join();
    EXPECT_LT(syncs, 16 * 25 / 2) << "a sync should serve more than two of the 16 * 25 changes on average";
    const int before = syncs;
    EXPECT_TRUE(disk.WaitFor(disk.ChangeCount()));
    EXPECT_EQ(syncs, before) << "all changes are on the disk already";
}

TEST(DiskSync, TellsWhenTheDiskRefuses) {
    bool diskWorks = false;
    DiskSync disk([&] { return diskWorks; });
    disk.CountChange();
    EXPECT_FALSE(disk.WaitFor(1));
    diskWorks = true;
    // The failed sync hasn't marked change 1 as done, so waiting for it again tries the disk
    // again.
    EXPECT_TRUE(disk.WaitFor(1));
}

}  // namespace
