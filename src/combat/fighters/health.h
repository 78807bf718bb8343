#pragma once

#include "combat/fighters/crowd_control.h"
#include "combat/fighters/protection.h"
#include "combat/fighters/shields.h"

struct FighterStats;

// The result of a hit.
struct HitOutcome {
    struct Part {
        BigInt damage;      // The number that is shown.
        BigInt unabsorbed;  // Damage that shields have let through.
        bool critical = false;
        bool absorbed = false;  // Shields have stopped at least a part of the damage, or the hit missed.
    };
    Part main, extra;  // `extra` is the damage by Hit::extraRate.
    bool hasExtra = false;
};

// A fighter's health, protection, shields and crowd control. It knows nothing of the field.
class Health {
public:
    HitOutcome ApplyHit(const Hit& hit, const FighterStats& stats);
    void AddPoints(const BigInt& points);  // Adds points, up to the maximum.
    void SetMax(const BigInt& maxPoints);  // Health above it is lost.
    void Fill() { points_ = maxPoints_; }
    void StepHitCount(float realDt);

    const BigInt& Points() const { return points_; }
    float Fraction() const;  // 0 to 1.
    bool IsEmpty() const { return points_.Sign() <= 0; }
    int RecentHits() const { return recentHits_; }  // Counts the hits of this second.

    Protection protection = Protection::None;
    CrowdControl crowdControl;
    Shields shields;

private:
    // Calculates what one part of a hit does, and takes its damage from shields and health.
    void ApplyPart(HitOutcome::Part& part, const Hit& hit, const FighterStats& stats);

    BigInt points_ = 1, maxPoints_ = 1;
    int recentHits_ = 0;
    float hitCountElapsed_ = 0;
};
