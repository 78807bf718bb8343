#include "combat/strikes/laser.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/directions.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Laser)

namespace {

// Units that the laser flies in a physics step: less than the length of its box, so that it misses nobody.
constexpr float StepLength = 1;
constexpr float FlightLength = 20;  // Units.
// The beam's length in units. It grows out of the hero to this length, and thins at the end of its flight.
constexpr float BeamLength = 6;

}  // namespace

void Laser::Bind(Binder& bind) {
    bind.Part("beam", beam_);
    bind.Value("size", size_);
}

void Laser::Shoot(Combat& combat, Vec2 from, Vec2 direction, const Hit& hit, Side side) {
    combat_ = &combat;
    direction_ = direction;
    flightDistance_ = 0;
    hit_ = hit;
    side_ = side;
    alreadyHit_ = {};
    beam_->SetRotation(DegreesOf(direction));
    beam_->SetScale({0, 1});
    beam_->SetActive(combat.showsSkillEffects);
    object->SetPosition(Battlefield::WithDepth(from));
    object->SetActive(true);
}

void Laser::PhysicsStep() {
    flightDistance_ += StepLength;
    if (flightDistance_ > FlightLength) return object->SetActive(false);
    const Vec2 tip = object->Position().XY() + direction_ * StepLength;
    object->SetPosition(Battlefield::WithDepth(tip));
    beam_->SetScale({std::min(flightDistance_ / BeamLength, 1.f),
                     std::min((FlightLength - flightDistance_) / BeamLength, 1.f)});
    combat_->targets.EnemiesOf(side_, Battlefield::Box(tip, size_))
        .ExceptAlreadyHit(alreadyHit_)
        .ApplyHit(hit_);
}
