#pragma once

#include <array>

#include "combat/hit.h"

// The temporary effects that others have on a fighter, such as slows and stuns.
class CrowdControl {
public:
    // Replaces the current slow unless that is stronger.
    void Slow(float seconds, float fraction);
    // Adds `rate` millionths to the damage that the fighter takes. Replaces the current rate unless that is
    // higher.
    void AddVulnerability(float seconds, int rate);
    // Deals damage over time. Does nothing while two other burns last.
    void Burn(const Hit& hit, float seconds, float interval);
    void Stun(float seconds) { stunRemaining_ = seconds; }
    // While IsImmune is true, Fighter ignores stuns and pushes. The time begins when the current stun ends.
    void MakeImmune(float seconds) { immunityRemaining_ = seconds; }

    float SlowFraction() const { return slowFraction_; }  // The fraction of the walking speed that is lost.
    // Millionths that are added to the damage that the fighter takes.
    int VulnerabilityRate() const { return vulnerabilityRate_; }
    bool IsStunned() const { return stunRemaining_ > 0; }
    bool IsImmune() const { return immunityRemaining_ > 0; }

    // Advances all effects. Calls `applyHit` for each hit of damage over time.
    template <class ApplyHit>
    void Step(float dt, const ApplyHit& applyHit) {
        if (vulnerabilityRemaining_ > 0) {
            vulnerabilityRemaining_ -= dt;
            if (vulnerabilityRemaining_ <= 0) vulnerabilityRate_ = 0;
        }
        if (slowRemaining_ > 0) {
            slowRemaining_ -= dt;
            if (slowRemaining_ <= 0) slowFraction_ = 0;
        }
        // Passes on a copy of the hit, because a deadly one resets these effects.
        for (Burning& burning : burns_)
            if (burning.Step(dt)) applyHit(Hit(burning.hit));
        if (IsStunned())
            stunRemaining_ -= dt;
        else if (IsImmune())
            immunityRemaining_ -= dt;
    }

private:
    // Damage over time. In the frame in which it ends it deals none.
    struct Burning {
        bool Step(float dt);  // Returns true when a hit is due.

        Hit hit;
        float remaining = 0;  // Seconds; 0: free for the next one.
        float interval = 0, elapsed = 0;
    };

    std::array<Burning, 2> burns_;
    float slowFraction_ = 0, slowRemaining_ = 0;
    int vulnerabilityRate_ = 0;
    float vulnerabilityRemaining_ = 0;
    float stunRemaining_ = 0, immunityRemaining_ = 0;
};
