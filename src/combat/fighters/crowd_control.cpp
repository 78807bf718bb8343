/*
 * Decides whether a new slow, vulnerability or burn displaces what a fighter already suffers, and
 * times the hits of a burn.
 */
#include "combat/fighters/crowd_control.h"

#include <algorithm>

namespace {

constexpr float MaxSlow = 0.9f;  // Lets a fighter always walk out of a slowing zone.

}  // namespace

void CrowdControl::Slow(float seconds, float fraction) {
    fraction = std::min(fraction, MaxSlow);
    // An equal fraction gets through and restarts the time, even with a shorter one.
    if (fraction < slowFraction_ || seconds <= 0) return;
    slowFraction_ = fraction;
    slowRemaining_ = seconds;
}

void CrowdControl::AddVulnerability(float seconds, int rate) {
    if (rate < vulnerabilityRate_ || seconds <= 0) return;
    vulnerabilityRate_ = rate;
    vulnerabilityRemaining_ = seconds;
}

void CrowdControl::Burn(const Hit& hit, float seconds, float interval) {
    const auto free =
        std::ranges::find_if(burns_, [](const Burning& burning) { return burning.remaining <= 0; });
    // A burn shorter than its interval would end before its first hit.
    if (free == burns_.end() || seconds < interval) return;
    *free = {hit, seconds, interval};
    free->hit.extraRate = 0;  // The skill's hit itself deals the extra damage.
}

bool CrowdControl::Burning::Step(float dt) {
    if (remaining <= 0) return false;
    remaining -= dt;
    elapsed += dt;
    // Three seconds at an interval of one give two hits, as the third second ends it.
    if (remaining <= 0 || elapsed < interval) return false;
    elapsed = 0;
    return true;
}
