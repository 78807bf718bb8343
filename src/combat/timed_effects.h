#pragma once

#include "engine/base/routine.h"

struct Combat;

// What goes on by itself after somebody has begun it.
class TimedEffects : public RoutineHost {
public:
    explicit TimedEffects(Combat& combat) : combat_(combat) {}
    ~TimedEffects() override { StopAllRoutines(); }

    Routine StartHealToFriendly(float ftime, int irate);  // at once and every second until then
    Routine corStartMisile(int rate);  // falls on all enemies, with so much of the hero's normal attack

private:
    Combat& combat_;
};
