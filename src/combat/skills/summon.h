#pragma once

#include "combat/fighters/figure.h"
#include "combat/fighters/motion.h"
#include "combat/hit.h"
#include "combat/skills/timeline.h"

class Fighter;

// A small fighter that a skill puts on the field for some time. Nobody can hurt it. Its stats follow those of
// its caster.
class Summon {
public:
    Summon(Cast& cast, Object& parent);
    Summon(const Summon&) = delete;

    void Appear(const SkillBeat& repetition);
    void Step(float dt);
    void Dismiss();  // Lets it warp away.
    void Remove();   // Removes it without an animation.

    bool OnField() const { return !anchor_.gone; }
    bool Fighting() const { return fighting_; }  // Returns true between its arrival and its departure.

private:
    const SummonPlan& Plan() const;
    void Reckon();
    void Hear(ClipEvent event);
    void Think(float dt);
    void Search();
    void Attack();
    void LandBlow();
    void Deal();
    void ShootNext();

    Cast& cast_;
    Object& body_;
    std::vector<std::shared_ptr<const SkeletonData>> figures_;  // One skeleton for each stage.
    Figure figure_;
    Motion motion_;
    Vec3 position_;
    SkillAnchor anchor_{.gone = true};
    SkillBeat beat_;

    Hit hit_;
    float speed_ = 0, range_ = 0, rest_ = 0;
    const Fighter* target_ = nullptr;
    Vec3 goal_;
    bool fighting_ = false;
    float left_ = 0, rested_ = 0, sinceSearch_ = 0, sinceReckoning_ = 0;
    int shotsDue_ = 0;
    Timer reloading_;
};
