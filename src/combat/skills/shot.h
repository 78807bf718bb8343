#pragma once

#include "combat/hit.h"
#include "combat/skills/timeline.h"
#include "combat/slot_set.h"

class Fighter;

// A skill's projectile. It flies straight and hits each enemy that its box touches, but only once.
class Shot {
public:
    struct LaunchData {
        Vec2 position;
        const Fighter* target;
        Hit hit;
        bool appliesDebuffs = true;
    };

    void Fire(Cast& cast, const LaunchData& launch, const SkillRepetition& repetition);
    void Step(Cast& cast, float dt);
    void Stop() { anchor_.ended = true; }
    bool IsFlying() const { return !anchor_.ended; }

private:
    void HitFightersAt(Cast& cast, Vec2 position);

    SkillAnchor anchor_{.ended = true};
    SkillRepetition repetition_;
    LaunchData launch_{};
    Vec2 velocity_;
    float elapsed_ = 0;
    int physicsSteps_ = 0;
    SlotSet alreadyHit_;
    bool hasHit_ = false;
};
