/*
 * Shows a strike at a position, hides it again after a fixed time, and hits the enemies around it.
 * The damage doesn't depend on whether effects are shown.
 */
#include "combat/strikes/area_strike.h"

#include "combat/combat.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(AreaStrike)

namespace {

constexpr float ShowSeconds = 2;

}  // namespace

void AreaStrike::Bind(Binder& bind) {
    bind.Part("", effect_);
    bind.Value("size", size_);
}

void AreaStrike::Shown() {
    Delay(ShowSeconds, [this] { object->SetActive(false); });
}

void AreaStrike::Show(const Combat& combat, Vec3 position) {
    object->SetPosition(position);
    object->SetActive(true);
    if (combat.showsSkillEffects) effect_->Play();
}

void AreaStrike::ApplyHit(Combat& combat, const Hit& hit, Side side, float stunSeconds) const {
    // The box is centered on the object's current position, so Show must have placed it before.
    const Targets targets =
        combat.targets.EnemiesOf(side, Battlefield::Box(object->WorldPosition().XY(), size_));
    targets.ApplyHit(hit);
    if (stunSeconds > 0) targets.Stun(stunSeconds);
}
