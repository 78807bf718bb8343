#pragma once

#include <cstddef>
#include <functional>

// Runs work that would delay a frame, such as drawing an atlas or rendering music, in a thread of its own,
// one task after the other. In virtual time Run does the work at once, so that the result is always the same.
class BackgroundTasks {
public:
    // `onDone` is always called, in a later frame and on the main thread.
    static void Run(std::function<void()> work, std::function<void()> onDone);
    // Calls `work` with each index below `count`, on several cores, and returns when all calls have returned.
    // Best used inside a task, since a frame would wait for it.
    static void ParallelFor(size_t count, const std::function<void(size_t index)>& work);
    // Waits for the current task and skips the work of all others, but still calls their `onDone`.
    static void Close();
};
