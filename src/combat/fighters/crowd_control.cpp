#include "combat/fighters/crowd_control.h"

#include <algorithm>

namespace {

constexpr float StrongestSlow = 0.9f;  // Lets a fighter always walk out of a slowing zone.

}  // namespace

void CrowdControl::Slow(float seconds, float fraction) {
    fraction = std::min(fraction, StrongestSlow);
    if (fraction < slow_ || seconds <= 0) return;
    slowLeft_ = fraction > slow_ ? seconds : std::max(slowLeft_, seconds);
    slow_ = fraction;
}

void CrowdControl::Expose(float seconds, int rate) {
    if (rate < exposure_ || seconds <= 0) return;
    exposure_ = rate;
    exposureLeft_ = seconds;
}

void CrowdControl::Burn(const Hit& hit, float seconds, float interval) {
    const auto free = std::ranges::find_if(burns_, [](const Burning& burning) { return burning.left <= 0; });
    if (free == burns_.end() || seconds < interval) return;
    *free = {hit, seconds, interval};
    free->hit.extraRate = 0;
}

bool CrowdControl::Burning::Step(float dt) {
    if (left <= 0) return false;
    left -= dt;
    waited += dt;
    if (left <= 0 || waited < interval) return false;
    waited = 0;
    return true;
}
