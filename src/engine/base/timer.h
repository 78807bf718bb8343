#pragma once

#include <algorithm>

// Counts the seconds of a duration and stops when it is over.
class Timer {
public:
    void Start(float seconds) {
        length_ = seconds;
        past_ = 0;
        running_ = true;
    }
    void Stop() { running_ = false; }
    bool Running() const { return running_; }
    float Past() const { return past_; }
    float Left() const { return std::max(length_ - past_, 0.f); }
    float Part() const { return length_ > 0 ? std::min(past_ / length_, 1.f) : 1; }
    // Returns true in the step in which the duration ends.
    bool Step(float seconds) {
        if (!running_) return false;
        past_ += seconds;
        running_ = past_ < length_;
        return !running_;
    }

private:
    float past_ = 0, length_ = 0;
    bool running_ = false;
};
