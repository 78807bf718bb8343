#pragma once

// The remaining seconds of a battle. After a long frame the clock catches up by one second per frame.
class BattleClock {
public:
    void Start(int seconds) {
        remainingSeconds_ = seconds;
        elapsed_ = 0;
    }
    // Returns whether another second is over.
    bool Advance(float dt) {
        elapsed_ += dt;
        if (elapsed_ < 1) return false;
        elapsed_ -= 1;
        --remainingSeconds_;
        return true;
    }
    int RemainingSeconds() const { return remainingSeconds_; }

private:
    int remainingSeconds_ = 0;
    float elapsed_ = 0;
};
