#pragma once

// The clocks of a battle on game time. A long frame is caught up over the following ones, one step a frame.
class BattleClock {
public:
    void Start(int timeout) {
        iStageTimePlay = 0;
        iStageTimeLeft = timeout;
    }
    void Pass(float dt) {
        fTick += dt;
        fTickSec += dt;
        PassiveTick -= dt;
    }
    bool SecondPassed() {
        if (!Due(fTickSec, 1)) return false;
        ++iStageTimePlay;
        --iStageTimeLeft;
        return true;
    }
    bool TenthPassed() { return Due(fTick, 0.1f); }

    int iStageTimePlay = 0;
    int iStageTimeLeft = 90;
    float PassiveTick = 0;  // until the hero's passive skills may start

private:
    static bool Due(float& tick, float length) {
        if (tick < length) return false;
        tick -= length;
        return true;
    }
    float fTick = 0, fTickSec = 0;
};
