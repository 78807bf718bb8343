#pragma once

// The remaining seconds of a battle. After a long frame the clock catches up by one second per frame.
class BattleClock {
public:
    void Start(int seconds) {
        left_ = seconds;
        part_ = 0;
    }
    // Returns whether another second is over.
    bool Pass(float dt) {
        part_ += dt;
        if (part_ < 1) return false;
        part_ -= 1;
        --left_;
        return true;
    }
    int Left() const { return left_; }

private:
    int left_ = 0;
    float part_ = 0;
};
