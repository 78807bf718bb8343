#pragma once

#include "combat/battlefield.h"

// Finds whom to go for. `side` is that of who asks: its targets are on the other one. Of two that are as good
// the one in the lower place is taken; null where there is nobody.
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
