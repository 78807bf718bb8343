#pragma once

// Counts how often something on the screen opened, closed or moved. What points at a button compares the
// count once a frame, and finds its place anew after a change.
class ViewChanges {
public:
    static void Note() { ++count_; }
    static unsigned Count() { return count_; }

private:
    static inline unsigned count_ = 0;
};
