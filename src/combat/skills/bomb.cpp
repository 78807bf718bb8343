#include "combat/skills/bomb.h"

#include "combat/combat.h"
#include "combat/directions.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/base/random.h"

namespace {

using enum BombPlan::Flight;

constexpr float ArcHeight = 0.3f;  // Multiplied by the length of the flight.
constexpr float ScatterHeight = 4;
constexpr float LongestHop = 12;

Vec2 Scattered(Vec2 center, Vec2 distance) {
    const Vec2 direction = AnyDirection(Dice());
    return center + direction * Dice().Float(distance.x, distance.y);
}

}  // namespace

void Bomb::Throw(Cast& cast, const Fighter& target, const SkillBeat& repetition) {
    const BombPlan& plan = cast.File().bombs;
    const Vec2 from = cast.Caster().Position().XY();
    const Vec2 destination = plan.flight == Scatter || plan.flight == ScatterArc
                                 ? Scattered(from, plan.scatter)
                                 : target.Position().XY();
    // What falls from the sky starts at its destination.
    anchor_ = {.ground = plan.seconds > 0 ? from : destination};
    beat_ = {&anchor_, repetition.number, repetition.count};
    target_ = &target;
    hops_ = 0;
    height_ = plan.flight == Arc          ? ArcHeight * (destination - from).Length()
              : plan.flight == ScatterArc ? ScatterHeight
                                          : 0;
    stay_.Stop();
    Fly(cast, destination);
    cast.timeline.Start(plan.steps, beat_);
    if (plan.seconds <= 0) Step(cast, 0);
}

void Bomb::Fly(Cast& cast, Vec2 destination) {
    anchor_.from = anchor_.ground;
    to_ = destination;
    anchor_.heading = destination - anchor_.from + Vec2{0, 4 * height_};
    flight_.Start(cast.File().bombs.seconds);
}

void Bomb::Step(Cast& cast, float dt) {
    if (stay_.Step(dt)) Stop();
    if (!flight_.Running()) return;
    if (cast.File().bombs.seeks) Seek(cast);
    const float remaining = flight_.Left();
    const bool hasArrived = flight_.Step(dt);
    const float progress = flight_.Part();
    anchor_.ground = Lerp(anchor_.ground, to_, hasArrived ? 1 : dt / remaining);
    anchor_.lift = 4 * height_ * progress * (1 - progress);
    anchor_.heading = to_ - anchor_.from + Vec2{0, 4 * height_ * (1 - 2 * progress)};
    if (hasArrived) Land(cast);
}

// Follows its target. If the target dies first, it flies to the enemy nearest to itself.
void Bomb::Seek(Cast& cast) {
    if (const Fighter* next = cast.Fight().targets.Nearest(cast.GetSide(), anchor_.ground);
        next && !target_->CanFight())
        target_ = next;
    if (target_->CanFight()) to_ = target_->Position().XY();
}

void Bomb::Land(Cast& cast) {
    const BombPlan& plan = cast.File().bombs;
    if (hops_ == 0) cast.AwakenedThunder(anchor_.ground);
    if (plan.flight != Hops)
        cast.timeline.Start(plan.landed, beat_);
    else if (Hop(cast))
        return;
    if (Out()) stay_.Start(plan.stays);
}

// Returns true if it hops on. Each hop is a repetition of its own.
bool Bomb::Hop(Cast& cast) {
    const BombPlan& plan = cast.File().bombs;
    const int hops = plan.hops + cast.Power().moreHops;
    cast.Strike(target_, anchor_.ground, beat_, {});
    cast.timeline.Start(plan.landed, {&anchor_, hops_, hops});
    ++hops_;
    if (hops_ >= hops || !Out()) return false;
    target_ = cast.Fight().targets.NearestOther(cast.GetSide(), anchor_.ground, target_);
    if (!target_ || Targeting::Distance(anchor_.ground, target_->Position()) > LongestHop) return false;
    Fly(cast, target_->Position().XY());
    return true;
}

void Bomb::Stop() {
    anchor_.gone = true;
    flight_.Stop();
    stay_.Stop();
}
