#pragma once

#include "combat/skills/timeline.h"
#include "engine/base/timer.h"

class Fighter;

// Something that a skill throws. It flies to its destination, where the steps of the skill's file do the
// rest. A hopping bomb hits its target and goes on to the nearest neighbor.
class Bomb {
public:
    void Throw(Cast& cast, const Fighter& target, const SkillRepetition& repetition);
    void Step(Cast& cast, float dt);
    void Stop();
    bool IsActive() const { return !anchor_.ended; }

private:
    void FlyTo(Cast& cast, Vec2 destination);
    void FollowTarget(Cast& cast);
    void Land(Cast& cast);
    bool Hop(Cast& cast);

    SkillAnchor anchor_{.ended = true};
    SkillRepetition repetition_;
    const Fighter* target_ = nullptr;
    Vec2 destination_;
    float arcHeight_ = 0;
    int hops_ = 0;  // How many times a hopping bomb has hit so far.
    Timer flightTimer_, stayTimer_;
};
