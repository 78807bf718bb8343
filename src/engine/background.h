#pragma once

#include <cstddef>
#include <functional>

// Work that must not hold up a frame, such as drawing an atlas or rendering a tune. It is done in order, one
// piece at a time, in a thread of its own; `done` follows in a later frame on the main thread, always. While
// the clock is virtual the work is done inside the call, so that every run goes the same way.
class Background {
public:
    static void Run(std::function<void()> work, std::function<void()> done);
    // Does the pieces 0 to count - 1 of some work on several cores and returns when all are done. Meant for
    // work inside a Run, since a frame would wait for it.
    static void Share(size_t count, const std::function<void(size_t)>& piece);
    static int Pending();  // not yet done
    static void Close();   // waits for the piece in work; `done` follows for the rest without any work
};
