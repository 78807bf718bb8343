#pragma once

#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

// The threads that talk to clients. One more starts whenever all are busy, so that whoever sends slowly holds
// up nobody else.
class Connections : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> connection) override;
    void shutdown() override;

private:
    void Serve();

    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::function<void()>> waiting_;
    std::vector<std::thread> threads_;
    size_t idle_ = 0;
    bool ending_ = false;
};
