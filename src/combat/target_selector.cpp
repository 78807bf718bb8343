/*
 * Applies hits, healing and other effects to the fighters of one side who pass a filter. The
 * effects share ForEach, which walks the slots of that side in ascending order and calls an action
 * for each match. Nothing is selected in advance: the fighters are looked up when an effect is
 * applied.
 */
#include "combat/target_selector.h"

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "combat/fighters/fighter.h"

namespace {

constexpr float BoxShakeSeconds = 0.2f, SingleShakeSeconds = 0.1f;

}  // namespace

bool TargetFilter::Contains(Vec3 position) const {
    // A filter for one fighter passes too, because ForEach has already narrowed the range to his
    // slot.
    if (kind_ != Box) return true;
    return box_.Contains(position) && (hollow_ <= 0 || Targeting::Distance(position, box_.center) >= hollow_);
}

Targets& Targets::Limit(int count) {
    maxCount_ = count;
    return *this;
}

Targets& Targets::ExceptAlreadyHit(SlotSet& alreadyHit) {
    // Only the address is kept, so the set must outlive this object. A caller that keeps the set
    // can spread one attack over several calls.
    alreadyHit_ = &alreadyHit;
    return *this;
}

template <class Act>
int Targets::ForEach(const SlotSet& slots, const Act& action) const {
    const Battlefield& field = combat_.field;
    SlotRange range = field.SlotsOf(side_);
    if (filter_.kind_ == TargetFilter::One) {
        // Null, or a fighter of the other side, matches nobody.
        if (!filter_.fighter_ || !range.Has(filter_.fighter_->Slot())) return 0;
        // The loop still checks this slot against `slots`, so a single fighter who can't fight is
        // left out as well.
        range = {filter_.fighter_->Slot(), 1};
    }
    int count = 0;
    // The set is read again after each action, so a fighter whom an earlier action removed from it
    // is no longer reached.
    for (int i = slots.Next(range.first, range.End()); i >= 0 && count < maxCount_;
         i = slots.Next(i + 1, range.End())) {
        // Those skipped here don't use up the limit.
        if (!filter_.Contains(field.positions[size_t(i)]) || (alreadyHit_ && alreadyHit_->Has(i))) continue;
        action(*field.fighters[size_t(i)]);
        ++count;
    }
    return count;
}

int Targets::ApplyHit(const Hit& hit, HitShake shake) const {
    const bool monsters = side_ == Side::Enemy && !combat_.field.rules.duel;
    const int count = ForEach(combat_.field.canFight, [&](Fighter& fighter) {
        if (alreadyHit_) alreadyHit_->Set(fighter.Slot(), true);
        fighter.TakeHit(hit);
    });
    // Hits on everybody, hits in a duel and hits that reach nobody leave the camera still.
    if (count > 0 && monsters && shake.strength > 0 && filter_.kind_ != TargetFilter::Everybody)
        combat_.host.ShakeCamera(filter_.kind_ == TargetFilter::Box ? BoxShakeSeconds : SingleShakeSeconds,
                                 shake.strength, shake.vibrato);
    return count;
}

void Targets::Burn(const Hit& hit, float seconds, float interval) const {
    ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.Burn(hit, seconds, interval); });
}

void Targets::Slow(float seconds, float fraction) const {
    ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.Slow(seconds, fraction); });
}

void Targets::AddVulnerability(float seconds, int rate) const {
    ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.AddVulnerability(seconds, rate); });
}

void Targets::Stun(float seconds) const {
    // The rule protects only the enemy side, so the player's side can be stunned regardless of it.
    if (IsAllowed(combat_.field.rules.enemiesCanBeStunned))
        ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.Stun(seconds); });
}

void Targets::Push(float force) const {
    if (IsAllowed(combat_.field.rules.enemiesCanBePushed))
        ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.Push(force); });
}

void Targets::Pull(int rate, Vec3 center) const {
    if (IsAllowed(combat_.field.rules.enemiesCanBePushed))
        ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.Pull(rate, center); });
}

void Targets::Heal(const BigInt& points) const {
    ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.Heal(points); });
}

void Targets::HealByRate(int rate) const {
    ForEach(combat_.field.canFight, [&](Fighter& fighter) { fighter.HealByRate(rate); });
}

void Targets::AddBuff(eEffectType type, int value) const {
    ForEach(combat_.field.shown, [&](Fighter& fighter) { fighter.AddBuff(type, value); });
}
