#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

struct sqlite3;

// Copies the pages of SQLite's write-ahead log into the database's file, in a thread of its own. SQLite
// itself would do it within a commit, and all requests would wait for the disk.
class Checkpoints {
public:
    Checkpoints(sqlite3* writer, const std::string& file);
    Checkpoints(const Checkpoints&) = delete;
    Checkpoints& operator=(const Checkpoints&) = delete;

    // Waits until the thread has finished copying. Only then can the writer make a checkpoint itself, because
    // there can be only one at a time.
    void WaitUntilCopied();

private:
    enum class State { Idle, Copying, Copied };
    struct Close {
        void operator()(sqlite3* connection) const;
    };
    static int OnCommit(void* checkpoints, sqlite3* writer, const char* name, int pagesInLog);
    void Run(const std::stop_token& stop);

    std::unique_ptr<sqlite3, Close> connection_;
    std::mutex mutex_;
    std::condition_variable_any stateChanged_;
    State state_ = State::Idle;
    std::jthread thread_;
};
