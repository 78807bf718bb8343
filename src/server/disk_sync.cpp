/*
 * Lets callers share one sync: whoever finds none running does it, while the others wait and check
 * again. If it fails, only the caller that ran it returns false.
 */
#include "server/disk_sync.h"

bool DiskSync::WaitFor(uint64_t changes) {
    std::unique_lock lock(mutex_);
    while (safeChanges_ < changes) {
        if (syncing_) {
            syncEnded_.wait(lock);
            continue;
        }
        syncing_ = true;
        // Read before unlocking, because the sync may miss changes that arrive while it runs.
        const uint64_t syncedChanges = changeCount_;
        lock.unlock();
        const bool confirmed = sync_();
        lock.lock();
        syncing_ = false;
        if (confirmed) safeChanges_ = syncedChanges;
        syncEnded_.notify_all();
        if (!confirmed) return false;
    }
    return true;
}
