#pragma once

#include "combat/battlefield.h"

// Finds a fighter to attack. `side` is the attacker's side. If two fighters are equally far, the one in the
// lower slot is returned; null if there is none.
class Targeting {
public:
    explicit Targeting(const Battlefield& field) : field_(field) {}

    Fighter* Nearest(Side side, Vec3 from) const;   // Ignores sleeping fighters.
    Fighter* Farthest(Side side, Vec3 from) const;  // Ignores sleeping fighters.
    // These two include sleeping fighters.
    Fighter* NearestOther(Side side, Vec3 from, const Fighter* excluded) const;
    Fighter* NearestInside(Side side, Vec3 from, const Bounds& box) const;

    // Returns the distance on the ground.
    static float Distance(Vec3 a, Vec3 b) { return (a - b).XY().Length(); }

private:
    // `sign` is 1 for the nearest fighter and -1 for the farthest.
    template <class Wanted>
    Fighter* FindBest(Side side, Vec3 from, float sign, const Wanted& isWanted) const;

    const Battlefield& field_;
};
