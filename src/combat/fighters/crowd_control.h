#pragma once

#include <array>

#include "combat/hit.h"

// The temporary effects that others have on a fighter, such as slows and stuns.
class CrowdControl {
public:
    // Ignores a slow that is weaker than the current one. An equal one can prolong it, but not shorten it.
    void Slow(float seconds, float fraction);
    void Expose(float seconds, int rate);
    void Burn(const Hit& hit, float seconds, float interval);  // Ignores a third one at the same time.
    void Stun(float seconds) { stunLeft_ = seconds; }
    // Prevents stuns and pushes. The time begins when the current stun ends.
    void Steady(float seconds) { steadyLeft_ = seconds; }

    float Slowed() const { return slow_; }     // 0 to 1 of the walking speed is lost.
    int Exposed() const { return exposure_; }  // Millionths that are added to the damage it takes.
    bool Stunned() const { return stunLeft_ > 0; }
    bool IsSteady() const { return steadyLeft_ > 0; }

    // Advances all effects. Calls `applyHit` for each hit of damage over time.
    template <class Hurt>
    void Step(float dt, const Hurt& applyHit) {
        if (exposureLeft_ > 0) {
            exposureLeft_ -= dt;
            if (exposureLeft_ <= 0) exposure_ = 0;
        }
        if (slowLeft_ > 0) {
            slowLeft_ -= dt;
            if (slowLeft_ <= 0) slow_ = 0;
        }
        for (Burning& burning : burns_)
            if (burning.Step(dt)) applyHit(Hit(burning.hit));
        if (Stunned())
            stunLeft_ -= dt;
        else if (IsSteady())
            steadyLeft_ -= dt;
    }

private:
    // Damage over time. In the frame in which it ends it deals none.
    struct Burning {
        bool Step(float dt);  // Returns true when a hit is due.

        Hit hit;
        float left = 0;  // Seconds; 0: free for the next one.
        float interval = 0, waited = 0;
    };

    std::array<Burning, 2> burns_;
    float slow_ = 0, slowLeft_ = 0;
    int exposure_ = 0;
    float exposureLeft_ = 0;
    float stunLeft_ = 0, steadyLeft_ = 0;
};
