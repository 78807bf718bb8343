#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

struct sqlite3;

// Copies what a connection has written ahead into the database's file, in a thread of its own. SQLite would
// do so within a commit, and everybody would wait for the disk.
class Checkpoints {
public:
    Checkpoints(sqlite3* writer, const std::string& file);
    Checkpoints(const Checkpoints&) = delete;
    Checkpoints& operator=(const Checkpoints&) = delete;

    // The writer may make a checkpoint itself only afterwards, as there can be but one at a time.
    void WaitUntilCopied();

private:
    enum class State { Idle, Copying, Copied };
    struct Close {
        void operator()(sqlite3* connection) const;
    };
    static int Committed(void* checkpoints, sqlite3* writer, const char* name, int pagesAhead);
    void Run(const std::stop_token& stop);

    std::unique_ptr<sqlite3, Close> connection_;
    std::mutex mutex_;
    std::condition_variable_any changes_;  // of the state
    State state_ = State::Idle;
    std::jthread thread_;
};
