#include "combat/skills/shot.h"

#include "combat/combat.h"
#include "combat/directions.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/scene/world.h"

void Shot::Fire(Cast& cast, const LaunchData& launch, const SkillRepetition& repetition) {
    using enum ShotSettings::Flight;
    const ShotSettings& settings = cast.File().shots;
    const float ahead = cast.FacesRight() ? 1 : -1;
    Vec2 from = launch.position, heading{ahead, 0};
    if (settings.flight == Ahead) {
        heading = DirectionOf(settings.angle - settings.fan * float(repetition.index));
        heading.x *= ahead;
    } else if (settings.flight == Aimed && launch.target->Position().XY() != from) {
        heading = (launch.target->Position().XY() - from).Normalized();
    } else if (settings.flight == Across) {
        from = cast.Anchor().position + Vec2{ahead * settings.offset.x, settings.offset.y};
    }
    *this = {};
    anchor_ = {.position = from, .direction = heading, .startPosition = from};
    repetition_ = {&anchor_, repetition.index, repetition.count};
    launch_ = launch;
    velocity_ = settings.flight == Still ? Vec2{} : heading * settings.speed;
    cast.timeline.Start(settings.steps, repetition_);
}

// Looks for targets at fixed steps, so that a fight doesn't depend on the frame rate. A shot that doesn't
// pierce looks only once, and ends even if it hits nobody.
void Shot::Step(Cast& cast, float dt) {
    const ShotSettings& settings = cast.File().shots;
    elapsed_ += dt;
    while (IsFlying() && float(physicsSteps_ + 1) * Time::PhysicsStep <= elapsed_) {
        const float time = float(++physicsSteps_) * Time::PhysicsStep;
        anchor_.position = anchor_.startPosition + velocity_ * time;
        HitFightersAt(cast, anchor_.position);
        if (!settings.pierces || time + Time::PhysicsStep / 2 >= settings.seconds) Stop();
    }
    if (IsFlying()) anchor_.position = anchor_.startPosition + velocity_ * elapsed_;
}

void Shot::HitFightersAt(Cast& cast, Vec2 position) {
    const SkillPower& power = cast.Power();
    const Bounds box = Battlefield::Box(position, cast.File().shots.size * cast.Size());
    const Targets targets =
        cast.GetCombat().targets.EnemiesOf(cast.GetSide(), box).ExceptAlreadyHit(alreadyHit_);
    // Shots of the player's hero, but not those of his summoned fighters, also apply debuffs: the skill's own
    // to the fighter at whom the shot is aimed, even if it misses, and those of awakenings to all fighters
    // whom the shot touches.
    if (cast.GetSide() == Side::Friendly) {
        if (launch_.appliesDebuffs) cast.ApplyDebuff(targets, power.awakenedDebuff, box.center);
        if (physicsSteps_ == 1) {
            if (launch_.appliesDebuffs)
                cast.ApplyDebuff(cast.GetCombat().targets.Enemies(launch_.target), power.debuff, position);
            cast.StrikeAwakeningThunder(position);
        }
    }
    if (targets.ApplyHit(launch_.hit, cast.CameraShake()) == 0) return;
    if (!hasHit_) {
        hasHit_ = true;
        cast.CutCooldown();
    }
    cast.timeline.Start(cast.File().shots.landed, repetition_);
}
