#include "combat/strikes/laser.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/directions.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Laser)

namespace {

// Units in a physics step. Shorter than its box, so that it misses nobody.
constexpr float Stride = 1;
constexpr float Flight = 20;  // Units.
constexpr float Length = 6;   // Units of the picture, which grows out of the hero.

}  // namespace

void Laser::Bind(Binder& bind) {
    bind.Part("beam", beam_);
    bind.Value("size", size_);
}

void Laser::Shoot(Combat& combat, Vec2 from, Vec2 direction, const Hit& hit, Side side) {
    combat_ = &combat;
    direction_ = direction;
    flown_ = 0;
    hit_ = hit;
    side_ = side;
    struck_ = {};
    beam_->SetRotation(DegreesOf(direction));
    beam_->SetScale({0, 1});
    beam_->SetActive(combat.showsSkillEffects);
    object->SetPosition(Battlefield::Standing(from));
    object->SetActive(true);
}

void Laser::PhysicsStep() {
    flown_ += Stride;
    if (flown_ > Flight) return object->SetActive(false);
    const Vec2 tip = object->Position().XY() + direction_ * Stride;
    object->SetPosition(Battlefield::Standing(tip));
    beam_->SetScale({std::min(flown_ / Length, 1.f), std::min((Flight - flown_) / Length, 1.f)});
    combat_->dispatch.Against(side_, Battlefield::Box(tip, size_)).Once(struck_).Strike(hit_);
}
