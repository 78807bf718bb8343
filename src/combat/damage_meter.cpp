#include "combat/damage_meter.h"

#include <algorithm>

DamageMeter::DamageMeter() {
    records_.reserve(32);  // Avoids allocations during a fight.
}

const SkillRecord* DamageMeter::Find(int skill) const {
    const auto found = std::ranges::find(records_, skill, &SkillRecord::skillId);
    return found == records_.end() ? nullptr : &*found;
}

void DamageMeter::AddSkill(int skill, int slot) {
    if (!Find(skill)) records_.push_back({.skillId = skill, .slot = slot});
}

void DamageMeter::CountUse(int skill) {
    SkillRecord* record = FindRecord(skill);
    if (!record) return;
    ++record->uses;
    record->bestUseDamage = std::max(record->bestUseDamage, record->currentUseDamage);
    record->currentUseDamage = 0;
}

void DamageMeter::CountHit(int skill, const BigInt& damage) {
    SkillRecord* record = enabled ? FindRecord(skill) : nullptr;
    if (!record) return;
    ++record->hits;
    record->totalDamage += damage;
    record->currentUseDamage += damage;
    record->lastHitSeconds = seconds_;
}

void DamageMeter::CountBasicAttacks(const BigInt& attack, int count) {
    if (enabled) basicAttackDamage_ += attack * count;
}

void DamageMeter::Reset() {
    records_.clear();
    basicAttackDamage_ = 0;
    seconds_ = 0;
}
