#include "combat/damage_meter.h"

#include <algorithm>

DamageMeter::DamageMeter() {
    records_.reserve(32);  // Avoids allocations during a fight.
}

const SkillRecord* DamageMeter::Find(int skill) const {
    const auto found = std::ranges::find(records_, skill, &SkillRecord::skill);
    return found == records_.end() ? nullptr : &*found;
}

void DamageMeter::Open(int skill, int row) {
    if (!Find(skill)) records_.push_back({.skill = skill, .row = row});
}

void DamageMeter::CountUse(int skill) {
    SkillRecord* record = Own(skill);
    if (!record) return;
    ++record->uses;
    record->best = std::max(record->best, record->thisUse);
    record->thisUse = 0;
}

void DamageMeter::CountHit(int skill, const BigInt& damage) {
    SkillRecord* record = on ? Own(skill) : nullptr;
    if (!record) return;
    ++record->hits;
    record->total += damage;
    record->thisUse += damage;
    record->seconds = seconds_;
}

void DamageMeter::CountBlows(const BigInt& attack, int count) {
    if (on) blows_ += attack * count;
}

void DamageMeter::Reset() {
    records_.clear();
    blows_ = 0;
    seconds_ = 0;
}
