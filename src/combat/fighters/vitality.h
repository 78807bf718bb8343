#pragma once

#include "combat/fighters/crowd_control.h"
#include "combat/fighters/protection.h"
#include "combat/fighters/shields.h"

struct FighterStats;

// The result of a hit.
struct Taken {
    struct Part {
        BigInt damage;  // The number that is shown.
        BigInt passed;  // Damage that shields have let through.
        bool critical = false;
        bool absorbed = false;
    };
    Part main, extra;
    bool hasExtra = false;
};

// A fighter's health, and everything that protects it from a hit. It knows nothing of the field.
class Vitality {
public:
    Taken Take(const Hit& hit, const FighterStats& stats);
    void Change(const BigInt& points);       // Adds points, up to the maximum.
    void SetWhole(const BigInt& maxPoints);  // Health above it is lost.
    void Fill() { health_ = whole_; }
    void StepHitCount(float realDt);

    const BigInt& Health() const { return health_; }
    float Left() const;  // 0 to 1.
    bool Gone() const { return health_.Sign() <= 0; }
    int RecentHits() const { return hits_; }  // Counts the hits of this second.

    Protection protection = Protection::None;
    CrowdControl crowd;
    Shields shields;

private:
    void Bear(Taken::Part& part, const Hit& hit, const FighterStats& stats);

    BigInt health_ = 1, whole_ = 1;
    int hits_ = 0;
    float second_ = 0;
};
