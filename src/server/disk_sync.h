#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <mutex>

// Lets all threads that wait for the disk share one sync. A change is safe when a sync that started later has
// succeeded.
class DiskSync {
public:
    // `sync` writes all changes so far to the disk, and returns whether the disk has confirmed them.
    explicit DiskSync(std::function<bool()> sync) : sync_(std::move(sync)) {}

    void CountChange() { changeCount_++; }
    uint64_t ChangeCount() const { return changeCount_; }
    // Waits until the first `changes` changes are safe. Returns false if the disk doesn't confirm them. Any
    // thread may call it.
    bool WaitFor(uint64_t changes);

private:
    const std::function<bool()> sync_;
    std::atomic<uint64_t> changeCount_ = 0;
    std::mutex mutex_;
    std::condition_variable syncEnded_;
    uint64_t safeChanges_ = 0;
    bool syncing_ = false;
};
