#include "server/checkpoints.h"

#include <sqlite3.h>

namespace {

constexpr int MinPagesToCopy = 1000;  // About 4 MB.

void CopyPages(sqlite3* connection) {
    sqlite3_wal_checkpoint_v2(connection, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
}

}  // namespace

void Checkpoints::Close::operator()(sqlite3* connection) const {
    sqlite3_close(connection);
}

Checkpoints::Checkpoints(sqlite3* writer, const std::string& file) {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open(file.c_str(), &connection);
    connection_.reset(connection);
    if (result != SQLITE_OK) return;  // SQLite then copies the pages itself.
    sqlite3_wal_hook(writer, OnCommit, this);
    thread_ = std::jthread([this](const std::stop_token& stop) { Run(stop); });
}

// Once the thread has copied nearly everything, the writer itself copies the few pages that have come
// meanwhile. Then nothing is left in SQLite's log, which begins again at its first page.
int Checkpoints::OnCommit(void* checkpoints, sqlite3* writer, const char*, int pagesInLog) {
    if (pagesInLog < MinPagesToCopy) return SQLITE_OK;
    auto& self = *static_cast<Checkpoints*>(checkpoints);
    const std::lock_guard lock(self.mutex_);
    if (self.state_ == State::Idle) {
        self.state_ = State::Copying;
        self.stateChanged_.notify_all();
    } else if (self.state_ == State::Copied) {
        self.state_ = State::Idle;
        CopyPages(writer);
    }
    return SQLITE_OK;
}

void Checkpoints::WaitUntilCopied() {
    std::unique_lock lock(mutex_);
    stateChanged_.wait(lock, [this] { return state_ != State::Copying; });
}

void Checkpoints::Run(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    while (stateChanged_.wait(lock, stop, [this] { return state_ == State::Copying; })) {
        lock.unlock();
        CopyPages(connection_.get());
        lock.lock();
        state_ = State::Copied;
        stateChanged_.notify_all();
    }
}
