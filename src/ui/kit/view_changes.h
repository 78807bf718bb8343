#pragma once

// Something opened, closed or moved. Who points at buttons looks at the number once a frame and places itself
// anew when it has changed.
class ViewChanges {
public:
    static void Note() { ++count_; }
    static unsigned Count() { return count_; }

private:
    static inline unsigned count_ = 0;
};
