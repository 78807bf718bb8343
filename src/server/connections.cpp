/*
 * Runs connections on a growing pool of threads, which take them from a queue in order of arrival.
 */
#include "server/connections.h"

namespace {

constexpr size_t MostThreads = 512;

}  // namespace

void Connections::enqueue(std::function<void()> connection) {
    const std::lock_guard lock(mutex_);
    waiting_.push_back(std::move(connection));
    // A new thread counts as idle before it runs, so that two connections don't both rely on it.
    // At the limit, connections wait in the queue.
    if (waiting_.size() > idle_ && threads_.size() < MostThreads) {
        idle_++;
        threads_.emplace_back([this] { Serve(); });
    }
    wake_.notify_one();
}

void Connections::shutdown() {
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    wake_.notify_all();
    for (std::thread& thread : threads_) thread.join();
}

void Connections::Serve() {
    std::unique_lock lock(mutex_);
    while (true) {
        wake_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        // Connections still queued at shutdown are served first; a thread ends only once the queue
        // is empty.
        if (waiting_.empty()) return;
        const auto connection = std::move(waiting_.front());
        waiting_.pop_front();
        idle_--;
        lock.unlock();
        connection();
        lock.lock();
        idle_++;
    }
}
