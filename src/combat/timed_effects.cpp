/*
 * Runs healing and a missile as coroutines that wait between steps and act through the shared
 * combat object.
 */
#include "combat/timed_effects.h"

#include "combat/combat.h"
#include "combat/damage_object.h"
#include "combat/effect_pools.h"
#include "combat/fighter.h"

namespace {

constexpr float MissileSeconds = 1.6f;  // until it strikes

}  // namespace

Routine TimedEffects::StartHealToFriendly(float ftime, int irate) {
    // Both ends count: an ftime of 3 dispatches four heals.
    for (float tick = 0; tick <= ftime; ++tick) {
        combat_.dispatch.HealToFriendlyPer(irate);
        co_await Seconds(1);
    }
}

Routine TimedEffects::corStartMisile(int rate) {
    combat_.effects->GetMisile().Play(combat_.targets.GetPlayerPos());
    co_await Seconds(MissileSeconds);
    // Read after the wait, so the attack at impact counts.
    const Hit hit{Damage::Part(combat_.field.fighters[Battlefield::Hero]->biAtkNormal, rate)};
    combat_.dispatch.DamageToEnemy(Reach::All(), hit);
}
