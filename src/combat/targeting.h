#pragma once

#include "combat/battlefield.h"

// Finds a fighter to attack. `side` is the attacker's; the targets are on the other one. If two are equally
// far, the one with the lower place is returned; null if there is none.
class Targeting {
public:
    explicit Targeting(const Battlefield& field) : field_(field) {}

    Fighter* Nearest(Side side, Vec3 from) const;  // sleepers are left alone
    Fighter* Farthest(Side side, Vec3 from) const;
    Fighter* NearestOther(Side side, Vec3 from, const Fighter* except) const;  // also a sleeper
    Fighter* NearestInside(Side side, Vec3 from, const Bounds& box) const;

    static float Distance(Vec3 a, Vec3 b) { return (a - b).XY().Length(); }  // on the ground

private:
    // `sign` 1: the nearest, -1: the farthest.
    template <class Wanted>
    Fighter* Best(Side side, Vec3 from, float sign, const Wanted& wanted) const;

    const Battlefield& field_;
};
