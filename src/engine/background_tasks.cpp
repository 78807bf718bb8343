/*
 * Queues tasks for one worker thread, which starts with the first task, and spreads loops over
 * several threads. A task's work runs on the worker, then its onDone goes to World::Post. In
 * virtual time the caller's thread does the work itself, but onDone is still posted. After Close,
 * the next Run starts a new thread.
 */
#include "engine/background_tasks.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/clock.h"
#include "engine/scene/world.h"

namespace {

struct Task {
    std::function<void()> work, onDone;
};

class Worker {
public:
    ~Worker() { Close(); }

    void Add(Task task) {
        std::lock_guard lock(mutex_);
        tasks_.push_back(std::move(task));
        if (!thread_.joinable()) thread_ = std::thread([this] { Run(); });
        wake_.notify_one();
    }

    // Joins the thread, so a task in work finishes and posts its onDone before this returns. The
    // thread is then no longer joinable, which lets a later Add start another.
    void Close() {
        {
            std::lock_guard lock(mutex_);
            closing_ = true;
            // Skips the work of the waiting tasks, but still calls `onDone`, because callers wait for it.
            for (Task& task : tasks_) World::Post(std::move(task.onDone));
            tasks_.clear();
        }
        wake_.notify_one();
        if (thread_.joinable()) thread_.join();
        closing_ = false;
    }

private:
    void Run() {
        std::unique_lock lock(mutex_);
        while (true) {
            wake_.wait(lock, [this] { return closing_ || !tasks_.empty(); });
            if (closing_) return;
            Task task = std::move(tasks_.front());
            tasks_.pop_front();
            // Lets Add queue more tasks without waiting until this work ends.
            lock.unlock();
            task.work();
            World::Post(std::move(task.onDone));
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<Task> tasks_;
    std::thread thread_;
    bool closing_ = false;
};

Worker worker;

}  // namespace

void BackgroundTasks::Run(std::function<void()> work, std::function<void()> onDone) {
    if (Clock::IsVirtual()) {
        work();
        World::Post(std::move(onDone));
    } else {
        worker.Add({std::move(work), std::move(onDone)});
    }
}

void BackgroundTasks::ParallelFor(size_t count, const std::function<void(size_t index)>& work) {
    std::atomic<size_t> next = 0;
    const auto workOnAll = [&] {
        for (size_t i = next++; i < count; i = next++) work(i);
    };
    // Uses half of the cores and leaves the others to the frames.
    const size_t threads =
        std::clamp<size_t>(std::thread::hardware_concurrency() / 2, 1, std::max<size_t>(count, 1));
    // Their destructors join, so all calls have returned before `next` and `workOnAll` go away.
    // With 8 cores and enough indices, three threads help the caller.
    std::vector<std::jthread> otherThreads;
    while (otherThreads.size() + 1 < threads) otherThreads.emplace_back(workOnAll);
    workOnAll();
}

void BackgroundTasks::Close() {
    worker.Close();
}
