#include "combat/skills/shot.h"

#include "combat/combat.h"
#include "combat/directions.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/scene/world.h"

void Shot::Fire(Cast& cast, const Order& launch, const SkillBeat& repetition) {
    using enum ShotPlan::Flight;
    const ShotPlan& plan = cast.File().shots;
    const float ahead = cast.FacesRight() ? 1 : -1;
    Vec2 from = launch.from, heading{ahead, 0};
    if (plan.flight == Ahead) {
        heading = DirectionOf(plan.angle - plan.fan * float(repetition.number));
        heading.x *= ahead;
    } else if (plan.flight == Aimed && launch.target->Position().XY() != from) {
        heading = (launch.target->Position().XY() - from).Normalized();
    } else if (plan.flight == Across) {
        from = cast.Here().ground + Vec2{ahead * plan.offset.x, plan.offset.y};
    }
    *this = {};
    anchor_ = {.ground = from, .heading = heading, .from = from};
    beat_ = {&anchor_, repetition.number, repetition.count};
    order_ = launch;
    speed_ = plan.flight == Still ? Vec2{} : heading * plan.speed;
    cast.timeline.Start(plan.steps, beat_);
}

// Looks for targets at fixed steps, so that a fight doesn't depend on the frame rate.
void Shot::Step(Cast& cast, float dt) {
    const ShotPlan& plan = cast.File().shots;
    flown_ += dt;
    while (Flying() && float(touches_ + 1) * Time::PhysicsStep <= flown_) {
        const float time = float(++touches_) * Time::PhysicsStep;
        anchor_.ground = anchor_.from + speed_ * time;
        Touch(cast, anchor_.ground);
        if (!plan.pierces || time + Time::PhysicsStep / 2 >= plan.seconds) Stop();
    }
    if (Flying()) anchor_.ground = anchor_.from + speed_ * flown_;
}

void Shot::Touch(Cast& cast, Vec2 position) {
    const SkillPower& power = cast.Power();
    const Bounds box = Battlefield::Box(position, cast.File().shots.size * cast.Size());
    const Targets targets = cast.Fight().dispatch.Against(cast.GetSide(), box).Once(struck_);
    // The player's shots also apply debuffs: the skill's own to the fighter at whom it is aimed, and those of
    // awakenings to all fighters whom it touches.
    if (cast.GetSide() == Side::Friendly) {
        if (order_.debuffs) cast.Afflict(targets, power.secondDebuff, box.center);
        if (touches_ == 1) {
            if (order_.debuffs)
                cast.Afflict(cast.Fight().dispatch.Enemies(order_.target), power.debuff, position);
            cast.AwakenedThunder(position);
        }
    }
    if (targets.Strike(order_.hit, cast.Shake()) == 0) return;
    if (!landed_) {
        landed_ = true;
        cast.CutCooldown();
    }
    cast.timeline.Start(cast.File().shots.landed, beat_);
}
