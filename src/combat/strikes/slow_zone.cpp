/*
 * While visible, slows fighters of the player's side inside its box at regular intervals. The
 * splash is for the hero alone.
 */
#include "combat/strikes/slow_zone.h"

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(SlowZone)

void SlowZone::Bind(Binder& bind) {
    bind.Value("size", size_);
    bind.Part("splash", splash_);
}

void SlowZone::Configure(Combat& combat, float seconds, float fraction) {
    combat_ = &combat;
    seconds_ = seconds;
    fraction_ = fraction;
}

void SlowZone::Shown() {
    repeatId_ = Repeat(0.1, 0.5, [this] { SlowHero(); });
}

void SlowZone::SlowHero() {
    // The zone may be shown before Configure is called. Until then it does nothing.
    if (!combat_) return;
    const Bounds zone = Battlefield::Box(object->WorldPosition().XY(), size_);
    combat_->targets.Friends(zone).Slow(seconds_, fraction_);
    const Vec3 feet = combat_->hero.Position();
    // A hero who is outside or can't fight gets no splash.
    if (!splash_ || !zone.Contains(feet) || !combat_->hero.CanFight()) return;
    splash_->object->SetWorldPosition(feet);
    splash_->Play();
}
