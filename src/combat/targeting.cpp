/*
 * Scans the opposing side's slots that can fight and keeps the one with the smallest signed
 * squared ground distance. The public searches differ only in the sign and the filter they hand to
 * one shared loop.
 */
#include "combat/targeting.h"

#include <limits>

template <class Wanted>
Fighter* Targeting::FindBest(Side side, Vec3 from, float sign, const Wanted& isWanted) const {
    const SlotRange slots = field_.SlotsOf(OtherSide(side));
    const int first = slots.first, end = slots.End();
    Fighter* found = nullptr;
    float best = std::numeric_limits<float>::max();
    for (int i = field_.canFight.Next(first, end); i >= 0; i = field_.canFight.Next(i + 1, end)) {
        // With sign -1, squares of 4 and 9 become -4 and -9, so the smaller value is the farther
        // fighter. The strict improvement required below keeps the earlier slot on a tie.
        const float distance = sign * (field_.positions[size_t(i)] - from).XY().LengthSquared();
        if (distance >= best || !isWanted(i)) continue;
        best = distance;
        found = field_.fighters[size_t(i)];
    }
    return found;
}

Fighter* Targeting::Nearest(Side side, Vec3 from) const {
    return FindBest(side, from, 1, [&](int i) { return field_.awake.Has(i); });
}

Fighter* Targeting::Farthest(Side side, Vec3 from) const {
    return FindBest(side, from, -1, [&](int i) { return field_.awake.Has(i); });
}

Fighter* Targeting::NearestOther(Side side, Vec3 from, const Fighter* excluded) const {
    return FindBest(side, from, 1, [&](int i) { return field_.fighters[size_t(i)] != excluded; });
}

Fighter* Targeting::NearestInside(Side side, Vec3 from, const Bounds& box) const {
    return FindBest(side, from, 1, [&](int i) { return box.Contains(field_.positions[size_t(i)]); });
}
