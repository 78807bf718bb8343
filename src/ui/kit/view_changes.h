#pragma once

// Counts how often something on the screen was opened, closed or moved. The guide's pointer, for example,
// compares the count once a frame and looks for its button again after a change.
class ViewChanges {
public:
    static void Add() { ++count_; }
    static unsigned Count() { return count_; }

private:
    static inline unsigned count_ = 0;
};
