#include "server/disk_sync.h"

bool DiskSync::WaitFor(uint64_t changes) {
    std::unique_lock lock(mutex_);
    while (safe_ < changes) {
        if (syncing_) {
            ended_.wait(lock);
            continue;
        }
        syncing_ = true;
        const uint64_t covered = written_;
        lock.unlock();
        const bool confirmed = sync_();
        lock.lock();
        syncing_ = false;
        if (confirmed) safe_ = covered;
        ended_.notify_all();
        if (!confirmed) return false;
    }
    return true;
}
