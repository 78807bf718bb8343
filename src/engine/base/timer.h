#pragma once

#include <algorithm>

// Counts the seconds of a duration and stops when it is over.
class Timer {
public:
    void Start(float seconds) {
        duration_ = seconds;
        elapsed_ = 0;
        running_ = true;
    }
    void Stop() { running_ = false; }
    bool IsRunning() const { return running_; }
    float Elapsed() const { return elapsed_; }
    float Remaining() const { return std::max(duration_ - elapsed_, 0.f); }
    float Progress() const { return duration_ > 0 ? std::min(elapsed_ / duration_, 1.f) : 1; }
    // Returns true in the step in which the duration ends.
    bool Step(float seconds) {
        if (!running_) return false;
        elapsed_ += seconds;
        running_ = elapsed_ < duration_;
        return !running_;
    }

private:
    float elapsed_ = 0, duration_ = 0;
    bool running_ = false;
};
