#pragma once

#include <array>

#include "combat/hit.h"

// What others have done to a fighter for a time, and its wearing off.
class CrowdControl {
public:
    // Drops a slow that is weaker than the running one. An equal one can prolong it, but not shorten it.
    void Slow(float seconds, float part);
    void Expose(float seconds, int rate);
    void Burn(const Hit& hit, float seconds, float interval);  // a third one at a time is dropped
    void Stun(float seconds) { stunLeft_ = seconds; }
    void Steady(float seconds) { steadyLeft_ = seconds; }  // against stuns and pushes, from the stun's end on

    float Slowed() const { return slow_; }     // the part of its walking speed that is gone
    int Exposed() const { return exposure_; }  // millionths added to the damage that it takes
    bool Stunned() const { return stunLeft_ > 0; }
    bool IsSteady() const { return steadyLeft_ > 0; }

    // Lets time pass. `hurt` gets the hits that come due.
    template <class Hurt>
    void Step(float dt, const Hurt& hurt) {
        if (exposureLeft_ > 0 && (exposureLeft_ -= dt) <= 0) exposure_ = 0;
        if (slowLeft_ > 0 && (slowLeft_ -= dt) <= 0) slow_ = 0;
        for (Burning& burn : burns_)
            if (burn.Due(dt)) hurt(Hit(burn.hit));
        if (Stunned())
            stunLeft_ -= dt;
        else if (IsSteady())
            steadyLeft_ -= dt;
    }

private:
    // Damage over time. The frame in which it ends deals none.
    struct Burning {
        bool Due(float dt);

        Hit hit;
        float left = 0;  // without any it is free
        float interval = 0, waited = 0;
    };

    std::array<Burning, 2> burns_;
    float slow_ = 0, slowLeft_ = 0;
    int exposure_ = 0;
    float exposureLeft_ = 0;
    float stunLeft_ = 0, steadyLeft_ = 0;
};
