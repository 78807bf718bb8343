#pragma once

#include <array>

#include "combat/hit.h"

// What others have done to a fighter for a time, and its wearing off.
struct CrowdControl {
    int iIncHitDmg = 0;  // millionths added to the damage that it takes
    float fIncHitDmgTime = 0;
    float fDecMov = 0;  // the part of its walking speed that is gone
    float fDecMovTime = 0;
    bool bStun = false;
    float fStunTime = 0;
    float fStunPushCool = 0;  // a boss can't be stunned or pushed again so soon

    // Damage over time.
    struct Dot {
        float interval = 0;
        float time = 0;  // left; a slot without is free
        float itick = 0;
        Hit hit;
    };
    std::array<Dot, 2> damageSecs;

    bool AddDot(const Hit& hit, float seconds, float interval);  // false: both slots are busy

    // Lets time pass. `hurt` gets the hits that come due.
    template <class Hurt>
    void Step(float dt, const Hurt& hurt) {
        if (fIncHitDmgTime > 0 && (fIncHitDmgTime -= dt) <= 0) iIncHitDmg = 0;
        if (fDecMovTime > 0 && (fDecMovTime -= dt) <= 0) fDecMov = 0;
        for (Dot& dot : damageSecs) {
            if (dot.time <= 0) continue;
            dot.time -= dt;
            dot.itick += dt;
            if (dot.time <= 0 || dot.itick < dot.interval) continue;
            dot.itick = 0;
            hurt(Hit(dot.hit));
        }
        if (bStun)
            bStun = (fStunTime -= dt) > 0;
        else if (fStunPushCool > 0)
            fStunPushCool -= dt;
    }
};
