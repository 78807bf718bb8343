/*
 * Runs the conditional effects of a tower monster as a list of small state machines. Begin fills
 * the list and switches on whatever need not wait. After that Advance drives it by the clock and
 * OnHealthLost by the monster's health. Both rely on Switch, which alone changes an effect's state
 * and applies it to the monster or takes it back.
 */
#include "combat/fighters/tower_effects.h"

#include "combat/fighters/monster.h"

namespace {

constexpr int PermanentSeconds = 999;  // Effects with this time or more never run out.

}  // namespace

void TowerEffects::Begin(std::span<const dTowerEfc> rows) {
    effects_.clear();
    elapsed_ = 0;
    for (const dTowerEfc& row : rows) {
        // The row is copied, so Tick can count its time down without touching the caller's rows.
        Effect& effect = effects_.emplace_back(Effect{row});
        // For a slow, the time is how long each attack of the monster slows the hero.
        effect.runsOut = row.efcTime < PermanentSeconds && row.efcType != ePassiveEffect::Slow;
        // An HpMore effect also starts at once; it ends when OnHealthLost finds the health too
        // low.
        if (row.condType != ePassiveType::HpLess && row.condType != ePassiveType::TimeMore)
            Switch(effect, true);
    }
}

void TowerEffects::Advance(float dt) {
    // Work is done only when the clock passes a whole second: from 1.9, a dt of 0.2 gives 2.1, so
    // one second has passed.
    const int previousSeconds = int(elapsed_), currentSeconds = int(elapsed_ += dt);
    if (currentSeconds == previousSeconds) return;
    for (Effect& effect : effects_) {
        if (effect.state == Effect::On)
            Tick(effect, currentSeconds - previousSeconds);
        else if (effect.state == Effect::Waiting && effect.row.condType == ePassiveType::TimeMore &&
                 currentSeconds >= effect.row.condValue)
            Switch(effect, true);
    }
}

void TowerEffects::Tick(Effect& effect, int seconds) {
    if (effect.row.efcType == ePassiveEffect::DmgSec) monster_.LoseHealth(effect.row.efcValue);
    if (effect.row.efcType == ePassiveEffect::Heal) monster_.HealByRate(effect.row.efcValue);
    if (!effect.runsOut) return;
    // An effect with a time of 3, on since second 0, has 2, 1 and 0 left at seconds 1, 2 and 3,
    // and then ends.
    effect.row.efcTime -= seconds;
    if (effect.row.efcTime <= 0) Switch(effect, false);
}

// Removes the effects of high health first, so that they don't undo those of low health.
void TowerEffects::OnHealthLost() {
    const int healthRate = int(monster_.HealthFraction() * FullRate);
    for (Effect& effect : effects_)
        if (effect.row.condType == ePassiveType::HpMore && healthRate <= effect.row.condValue)
            Switch(effect, false);
    for (Effect& effect : effects_)
        if (effect.row.condType == ePassiveType::HpLess && healthRate <= effect.row.condValue)
            Switch(effect, true);
}

void TowerEffects::Switch(Effect& effect, bool on) {
    // On is reached only from Waiting and Over only from On, so repeated calls neither apply a
    // buff twice nor revive a spent effect.
    if (effect.state != (on ? Effect::Waiting : Effect::On)) return;
    effect.state = on ? Effect::On : Effect::Over;
    // Switching off adds the same value negated, so the value in the row must not change while the
    // effect is on.
    const int value = on ? effect.row.efcValue : -effect.row.efcValue;
    switch (effect.row.efcType) {
        case ePassiveEffect::Atk: return monster_.AddBuff(eEffectType::AtkBuff, value);
        case ePassiveEffect::Def: return monster_.AddBuff(eEffectType::DefBase, value);
        case ePassiveEffect::Pierce: return monster_.AddBuff(eEffectType::Pierce, value);
        case ePassiveEffect::AtkSpd: return monster_.AddBuff(eEffectType::Spd, value);
        case ePassiveEffect::MovSpd: return monster_.AddBuff(eEffectType::Mov, value);
        case ePassiveEffect::AtkRange: return monster_.AddBuff(eEffectType::AtkRange, value);
        case ePassiveEffect::DetRange: return monster_.AddSight(value);
        case ePassiveEffect::Immortal:
            return monster_.SetProtection(on ? Protection::Untouchable : Protection::None);
        case ePassiveEffect::DmgOne:
            return monster_.SetProtection(on ? Protection::OnePoint : Protection::None);
        case ePassiveEffect::RunAway: return monster_.SetFleeing(on);
        case ePassiveEffect::Slow:
            if (on) monster_.SetSlowingAttacks(float(effect.row.efcTime), float(value) / FullRate);
            return;
        default: return;
    }
}
