#pragma once

// The seconds that a battle has left. A long frame is caught up over the following ones, a second a frame.
class BattleClock {
public:
    void Start(int seconds) {
        left_ = seconds;
        part_ = 0;
    }
    bool Pass(float dt) {  // true when another second is gone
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
