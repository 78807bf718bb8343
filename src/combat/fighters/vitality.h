#pragma once

#include "combat/fighters/crowd_control.h"
#include "combat/fighters/protection.h"
#include "combat/fighters/shields.h"

struct FighterStats;

// What a hit has done.
struct Taken {
    struct Part {
        BigInt damage;  // as it is shown
        BigInt passed;  // what its shields have let pass
        bool critical = false;
        bool absorbed = false;
    };
    Part main, extra;
    bool hasExtra = false;
};

// A fighter's health and all that stands between it and a hit. It knows nothing of the field.
class Vitality {
public:
    Taken Take(const Hit& hit, const FighterStats& stats);
    void Change(const BigInt& points);   // never above the whole
    void SetWhole(const BigInt& whole);  // health above it is lost
    void Fill() { health_ = whole_; }
    void StepHitCount(float realDt);

    const BigInt& Health() const { return health_; }
    float Left() const;  // 0 to 1
    bool Gone() const { return health_.Sign() <= 0; }
    int RecentHits() const { return hits_; }  // in this second

    Protection protection = Protection::None;
    CrowdControl crowd;
    Shields shields;

private:
    void Bear(Taken::Part& part, const Hit& hit, const FighterStats& stats);

    BigInt health_ = 1, whole_ = 1;
    int hits_ = 0;
    float second_ = 0;
};
