/*
 * Applies hits, crowd control, healing and buffs to the fighters of one side that a Reach lets
 * through. A Targets object only stores the side, the filter, the limit and the set of those
 * already hit; nothing happens until an effect is called. The effects run through Each, which
 * walks the slots of the side in rising order and reads the battlefield at that moment. AtMost and
 * Once therefore have to be called before the effect they are meant for.
 */
#include "combat/dispatch.h"

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/fighter.h"

namespace {

constexpr float BoxShake = 0.2f, SingleShake = 0.1f;

}  // namespace

bool Reach::Contains(Vec3 position) const {
    if (kind_ != Box) return true;
    return box_.Contains(position) && (hollow_ <= 0 || Targeting::Distance(position, box_.center) >= hollow_);
}

Targets& Targets::AtMost(int count) {
    most_ = count;
    return *this;
}

// Keeps the address of the caller's set, which has to outlive these targets. Only Strike adds to
// it; the other effects merely skip who is in it.
Targets& Targets::Once(SlotSet& alreadyHit) {
    struck_ = &alreadyHit;
    return *this;
}

template <class Act>
int Targets::Each(const SlotSet& slots, const Act& action) const {
    const Battlefield& field = combat_.field;
    SlotRange range = field.PlacesOf(side_);
    // One fighter becomes a range of one slot, so the loop still checks that it is in `slots`.
    if (reach_.kind_ == Reach::One) {
        if (!reach_.one_ || !range.Has(reach_.one_->Place())) return 0;
        range = {reach_.one_->Place(), 1};
    }
    int count = 0;
    for (int i = slots.Next(range.first, range.End()); i >= 0 && count < most_;
         i = slots.Next(i + 1, range.End())) {
        // Skipped fighters don't use up the limit: with AtMost(2) and slots 3, 5 and 8, of which 5
        // is outside the box, 3 and 8 are taken.
        if (!reach_.Contains(field.positions[size_t(i)]) || (struck_ && struck_->Has(i))) continue;
        action(*field.fighters[size_t(i)]);
        ++count;
    }
    return count;
}

int Targets::Strike(const Hit& hit, HitShake shake) const {
    const bool monsters = side_ == Side::Enemy && !combat_.field.rules.duel;
    const int count = Each(combat_.field.able, [&](Fighter& fighter) {
        if (struck_) struck_->Set(fighter.Place(), true);
        fighter.TakeHit(hit);
    });
    if (count > 0 && monsters && shake.strength > 0 && reach_.kind_ != Reach::Everybody)
        combat_.host.Shake(reach_.kind_ == Reach::Box ? BoxShake : SingleShake, shake.strength,
                           shake.vibrato);
    return count;
}

void Targets::Burn(const Hit& hit, float seconds, float interval) const {
    Each(combat_.field.able, [&](Fighter& fighter) { fighter.Burn(hit, seconds, interval); });
}

void Targets::Slow(float seconds, float fraction) const {
    Each(combat_.field.able, [&](Fighter& fighter) { fighter.Slow(seconds, fraction); });
}

void Targets::Expose(float seconds, int rate) const {
    Each(combat_.field.able, [&](Fighter& fighter) { fighter.Expose(seconds, rate); });
}

void Targets::Stun(float seconds) const {
    if (Allowed(combat_.field.rules.stuns))
        Each(combat_.field.able, [&](Fighter& fighter) { fighter.Stun(seconds); });
}

void Targets::Push(float force) const {
    if (Allowed(combat_.field.rules.pushes))
        Each(combat_.field.able, [&](Fighter& fighter) { fighter.Push(force); });
}

void Targets::Pull(int rate, Vec3 center) const {
    if (Allowed(combat_.field.rules.pushes))
        Each(combat_.field.able, [&](Fighter& fighter) { fighter.Pull(rate, center); });
}

void Targets::Heal(const BigInt& points) const {
    Each(combat_.field.able, [&](Fighter& fighter) { fighter.Heal(points); });
}

void Targets::HealShare(int rate) const {
    Each(combat_.field.able, [&](Fighter& fighter) { fighter.HealShare(rate); });
}

void Targets::Buff(eEffectType type, int value) const {
    Each(combat_.field.shown, [&](Fighter& fighter) { fighter.Buff(type, value); });
}
