/*
 * Adds up uses, hits and damage for each skill in a list that is searched by id. AddSkill has to
 * come first, since uses and hits of an unknown skill are dropped. While the meter is off, hits
 * and basic attacks are ignored, but uses still count.
 */
#include "combat/damage_meter.h"

#include <algorithm>

DamageMeter::DamageMeter() {
    skills_.reserve(32);  // Avoids allocations during a fight.
}

const SkillTotals* DamageMeter::Find(int skill) const {
    const auto found = std::ranges::find(skills_, skill, &SkillTotals::skillId);
    return found == skills_.end() ? nullptr : &*found;
}

void DamageMeter::AddSkill(int skill, int slot) {
    if (!Find(skill)) skills_.push_back({.skillId = skill, .slot = slot});
}

void DamageMeter::CountUse(int skill) {
    SkillTotals* totals = FindSkill(skill);
    if (!totals) return;
    ++totals->uses;
    // A use closes only when the next begins: hits of 30 and 50 after the first use make 80, which
    // is compared with the best when the second starts.
    totals->bestUseDamage = std::max(totals->bestUseDamage, totals->currentUseDamage);
    totals->currentUseDamage = 0;
}

void DamageMeter::CountHit(int skill, const BigInt& damage) {
    SkillTotals* totals = enabled ? FindSkill(skill) : nullptr;
    if (!totals) return;
    ++totals->hits;
    totals->totalDamage += damage;
    totals->currentUseDamage += damage;
    totals->lastHitSeconds = seconds_;
}

void DamageMeter::CountBasicAttacks(const BigInt& attack, int hits) {
    if (enabled) basicAttackDamage_ += attack * hits;
}

void DamageMeter::Reset() {
    skills_.clear();
    basicAttackDamage_ = 0;
    seconds_ = 0;
}
