#pragma once

#include "combat/skills/timeline.h"
#include "engine/base/timer.h"

class Fighter;

// Something that a skill throws. It flies to its destination, where the steps of its plan do the rest. A
// hopping bomb hits its target and goes on to the nearest neighbor.
class Bomb {
public:
    void Throw(Cast& cast, const Fighter& target, const SkillBeat& repetition);
    void Step(Cast& cast, float dt);
    void Stop();
    bool Out() const { return !anchor_.gone; }

private:
    void Fly(Cast& cast, Vec2 destination);
    void Seek(Cast& cast);
    void Land(Cast& cast);
    bool Hop(Cast& cast);

    SkillAnchor anchor_{.gone = true};
    SkillBeat beat_;
    const Fighter* target_ = nullptr;
    Vec2 to_;
    float height_ = 0;
    int hops_ = 0;
    Timer flight_, stay_;
};
