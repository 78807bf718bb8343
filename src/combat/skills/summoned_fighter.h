#pragma once

#include "combat/fighters/figure.h"
#include "combat/fighters/motion.h"
#include "combat/hit.h"
#include "combat/skills/timeline.h"

class Fighter;

// A small fighter that a skill puts on the field for some time. Nobody can hurt it. Its stats follow those of
// its caster.
class SummonedFighter {
public:
    SummonedFighter(Cast& cast, Object& parent);
    SummonedFighter(const SummonedFighter&) = delete;

    void Appear(const SkillRepetition& repetition);
    void Step(float dt);
    void Dismiss();  // Lets it warp away.
    void Remove();   // Removes it without an animation.

    bool IsOnField() const { return !anchor_.ended; }
    bool IsFighting() const { return fighting_; }  // Returns true between its arrival and its departure.

private:
    const SummonSettings& Settings() const;
    void UpdateStats();
    void HandleClipEvent(ClipEvent event);
    void Think(float dt);
    void FindTarget();
    void Attack();
    void DealAttackDamage();
    void DealHit();
    void ShootNext();

    Cast& cast_;
    Object& body_;
    // The index is the number of the skill's awakenings.
    std::vector<std::shared_ptr<const SkeletonData>> figures_;
    Figure figure_;
    Motion motion_;
    Vec3 position_;
    SkillAnchor anchor_{.ended = true};
    SkillRepetition repetition_;

    Hit hit_;
    float speed_ = 0, range_ = 0, attackDelay_ = 0;
    const Fighter* target_ = nullptr;
    Vec3 destination_;
    bool fighting_ = false;
    float secondsRemaining_ = 0, attackDelayElapsed_ = 0, searchElapsed_ = 0, statsElapsed_ = 0;
    int pendingShots_ = 0;
    Timer reloadTimer_;
};
