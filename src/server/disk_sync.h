#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <mutex>

// Lets one confirmation by the disk serve all threads that wait for one. A change is safe as soon as a sync
// has succeeded that began after it.
class DiskSync {
public:
    // `sync` asks the disk to confirm all that was written, and tells whether it did.
    explicit DiskSync(std::function<bool()> sync) : sync_(std::move(sync)) {}

    void NoteChange() { written_++; }
    uint64_t Changes() const { return written_; }  // so far
    // Waits until that many changes are safe. Returns false if the disk doesn't confirm them. Any thread may
    // call it.
    bool WaitFor(uint64_t changes);

private:
    const std::function<bool()> sync_;
    std::atomic<uint64_t> written_ = 0;
    std::mutex mutex_;
    std::condition_variable ended_;
    uint64_t safe_ = 0;
    bool syncing_ = false;
};
