/*
 * Two objects that affect whoever stands in a box around them. The first strikes once: StartEffect
 * places and shows it, then sends the hit and perhaps a stun through the dispatch to the side
 * opposite its owner. The second slows the friendly side repeatedly, with the time and power that
 * SetStatus has stored.
 */
#include "combat/damage_object.h"

#include "combat/combat.h"
#include "combat/fighter.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(DamageObject)
REGISTER_COMPONENT(DebuffZone)

namespace {

constexpr float ShowSeconds = 2;
constexpr int Vibrato = 10;

// Depth follows from height on the field, so a box is as deep as it is high.
Bounds BoxAround(const Object& object, Vec2 size) {
    return {object.WorldPosition(), {size.x, size.y, size.y}};
}

}  // namespace

void DamageObject::Bind(Binder& bind) {
    bind.Part("", ptcEffect);
    bind.Value("range", range_);
}

Bounds DamageObject::Range() const {
    return BoxAround(*object, range_);
}

void DamageObject::Shown() {
    Delay(ShowSeconds, [this] { object->SetActive(false); });
}

void DamageObject::Play(Vec3 at) {
    object->SetPosition(at);
    object->SetActive(true);
    // Only the particles depend on this setting; StartEffect sends its hit either way.
    if (combat_->bOnSkillEffect) ptcEffect->Play();
}

void DamageObject::StartEffect(Vec3 at, const Hit& hit, bool bfriendly, float stun) {
    // Has to come first, because Range is taken from the object's position, which Play sets.
    Play(at);
    CombatDispatch& dispatch = combat_->dispatch;
    if (bfriendly) {
        dispatch.DamageToEnemy(Range(), hit, {0, Vibrato});
        if (stun > 0) dispatch.StunToEnemy(Range(), stun);
    } else {
        dispatch.DamageToFriendly(Range(), hit);
        if (stun > 0) dispatch.StunToFriendly(Range(), stun);
    }
}

void DebuffZone::Bind(Binder& bind) {
    bind.Value("range", range_);
}

void DebuffZone::SetStatus(Combat& combat, float ftime, float fpower, float finc) {
    combat_ = &combat;
    fdebuffTime = ftime;
    // The two parts are added: 0.2 and 0.05 give 0.25.
    fdebuffPower = fpower + finc;
}

void DebuffZone::Shown() {
    repeating_ = Repeat(0.1, 0.5, [this] { sendDebuff(); });
}

void DebuffZone::sendDebuff() {
    // Nothing is sent before SetStatus has set combat_. The box is built anew each time, so it
    // follows the zone if that moves.
    if (combat_) combat_->dispatch.DecMovToFriendly(BoxAround(*object, range_), fdebuffTime, fdebuffPower);
}
