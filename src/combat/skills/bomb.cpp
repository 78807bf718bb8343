#include "combat/skills/bomb.h"

#include "combat/combat.h"
#include "combat/directions.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/base/random.h"

namespace {

using enum BombSettings::Flight;

constexpr float ArcHeightPerLength = 0.3f;  // Multiplied by the length of the flight.
constexpr float ScatterArcHeight = 4;
constexpr float MaxHopLength = 12;

Vec2 RandomPositionAround(Vec2 center, Vec2 distanceRange) {
    const Vec2 direction = RandomDirection(GameRandom());
    return center + direction * GameRandom().Float(distanceRange.x, distanceRange.y);
}

}  // namespace

void Bomb::Throw(Cast& cast, const Fighter& target, const SkillRepetition& repetition) {
    const BombSettings& settings = cast.File().bombs;
    const Vec2 from = cast.Caster().Position().XY();
    const Vec2 destination = settings.flight == Scatter || settings.flight == ScatterArc
                                 ? RandomPositionAround(from, settings.scatter)
                                 : target.Position().XY();
    // A bomb with a flight of 0 seconds falls from the sky, right onto its destination.
    anchor_ = {.position = settings.seconds > 0 ? from : destination};
    repetition_ = {&anchor_, repetition.index, repetition.count};
    target_ = &target;
    hops_ = 0;
    arcHeight_ = settings.flight == Arc          ? ArcHeightPerLength * (destination - from).Length()
                 : settings.flight == ScatterArc ? ScatterArcHeight
                                                 : 0;
    stayTimer_.Stop();
    FlyTo(cast, destination);
    cast.timeline.Start(settings.steps, repetition_);
    if (settings.seconds <= 0) Step(cast, 0);
}

void Bomb::FlyTo(Cast& cast, Vec2 destination) {
    anchor_.startPosition = anchor_.position;
    destination_ = destination;
    anchor_.direction = destination - anchor_.startPosition + Vec2{0, 4 * arcHeight_};
    flightTimer_.Start(cast.File().bombs.seconds);
}

void Bomb::Step(Cast& cast, float dt) {
    if (stayTimer_.Step(dt)) Stop();
    if (!flightTimer_.IsRunning()) return;
    if (cast.File().bombs.seeks) FollowTarget(cast);
    const float remaining = flightTimer_.Remaining();
    const bool hasArrived = flightTimer_.Step(dt);
    const float progress = flightTimer_.Progress();
    anchor_.position = Lerp(anchor_.position, destination_, hasArrived ? 1 : dt / remaining);
    // The bomb flies along a parabola, and its picture points along the tangent.
    anchor_.height = 4 * arcHeight_ * progress * (1 - progress);
    anchor_.direction = destination_ - anchor_.startPosition + Vec2{0, 4 * arcHeight_ * (1 - 2 * progress)};
    if (hasArrived) Land(cast);
}

// Follows its target. If the target dies first, it flies to the enemy nearest to itself.
void Bomb::FollowTarget(Cast& cast) {
    if (!target_->CanFight()) {
        const Fighter* next = cast.GetCombat().targeting.Nearest(cast.GetSide(), anchor_.position);
        if (!next) return;
        target_ = next;
    }
    destination_ = target_->Position().XY();
}

void Bomb::Land(Cast& cast) {
    const BombSettings& settings = cast.File().bombs;
    if (hops_ == 0) cast.StrikeAwakeningThunder(anchor_.position);
    if (settings.flight != Hops)
        cast.timeline.Start(settings.landed, repetition_);
    else if (Hop(cast))
        return;
    if (IsActive()) stayTimer_.Start(settings.staySeconds);
}

// Hits the target, and returns true if the bomb hops on to another one. Each hop is a repetition of its own.
bool Bomb::Hop(Cast& cast) {
    const BombSettings& settings = cast.File().bombs;
    const int maxHops = settings.hops + cast.Power().extraHops;
    cast.ApplyHit(target_, anchor_.position, repetition_, {});
    cast.timeline.Start(settings.landed, {&anchor_, hops_, maxHops});
    ++hops_;
    if (hops_ >= maxHops || !IsActive()) return false;
    target_ = cast.GetCombat().targeting.NearestOther(cast.GetSide(), anchor_.position, target_);
    if (!target_ || Targeting::Distance(anchor_.position, target_->Position()) > MaxHopLength) return false;
    FlyTo(cast, target_->Position().XY());
    return true;
}

void Bomb::Stop() {
    anchor_.ended = true;
    flightTimer_.Stop();
    stayTimer_.Stop();
}
