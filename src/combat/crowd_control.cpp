/*
 * Starts damage over time in the first slot without time left; a running one is never overwritten.
 */
#include "combat/crowd_control.h"

bool CrowdControl::AddDot(const Hit& hit, float seconds, float interval) {
    for (Dot& dot : damageSecs) {
        if (dot.time > 0) continue;
        dot = {interval, seconds, 0, hit};
        return true;
    }
    return false;
}
