#pragma once

#include "combat/hit.h"
#include "combat/skills/timeline.h"
#include "combat/slot_set.h"

class Fighter;

// A skill's projectile. It flies straight and hits each fighter that its box touches once.
class Shot {
public:
    struct Order {
        Vec2 from;
        const Fighter* target;
        Hit hit;
        bool debuffs = true;
    };

    void Fire(Cast& cast, const Order& launch, const SkillBeat& repetition);
    void Step(Cast& cast, float dt);
    void Stop() { anchor_.gone = true; }
    bool Flying() const { return !anchor_.gone; }

private:
    void Touch(Cast& cast, Vec2 position);

    SkillAnchor anchor_{.gone = true};
    SkillBeat beat_;
    Order order_{};
    Vec2 speed_;
    float flown_ = 0;
    int touches_ = 0;
    SlotSet struck_;
    bool landed_ = false;
};
