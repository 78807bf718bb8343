/*
 * Counts down the cooldowns of a fixed number of slots. Use starts a cooldown, StepCooldowns
 * lowers it tick by tick, and a slot is ready once its remaining time is 0. Nothing here checks
 * that a slot is ready before Use.
 */
#include "combat/skills/skill_slots.h"

#include <algorithm>

void SkillSlots::Clear() {
    std::ranges::fill(slots_, Slot{});
}

void SkillSlots::Equip(size_t slot, int id, float cooldown) {
    // A new Slot also drops the haste, damage bonus and uses of the skill that was there.
    slots_[slot] = id < 0 ? Slot{} : Slot{id, cooldown, cooldown};
}

bool SkillSlots::Add(int id, float cooldown) {
    const auto empty = std::ranges::find(slots_, -1, &Slot::id);
    if (empty == slots_.end() || FindSlot(id) >= 0) return false;
    // Assigning a whole new Slot here would lose the haste and damage bonus given to the empty
    // slot.
    empty->id = id;
    empty->cooldown = cooldown;
    return true;
}

void SkillSlots::SetCooldown(int id, float cooldown) {
    for (Slot& slot : slots_) {
        if (slot.id != id) continue;
        slot.cooldown = cooldown;
        // With 5 seconds remaining, a new cooldown of 4 leaves 4, and one of 6 leaves 5.
        slot.remaining = std::min(slot.remaining, cooldown);
    }
}

void SkillSlots::AddHaste(size_t slot, int rate) {
    slots_[slot].haste += rate;
}

void SkillSlots::AddDamageBonus(size_t slot, int rate) {
    slots_[slot].damageBonusRate += rate;
}

void SkillSlots::StepCooldowns() {
    // Without it, 6 seconds would last 61 ticks, because subtracting 60 ticks leaves slightly more than 0.
    constexpr float roundingError = 0.001f;
    for (Slot& slot : slots_)
        slot.remaining = slot.remaining - TickSeconds < roundingError ? 0 : slot.remaining - TickSeconds;
}

void SkillSlots::Use(size_t slot) {
    Slot& used = slots_[slot];
    // A cooldown of 10 seconds with a haste of 300'000 lasts 7.
    used.remaining = std::max(used.cooldown * (1 - float(used.haste) / 1'000'000), 0.f);
    ++used.uses;
}

void SkillSlots::CutCooldown(int id, float seconds) {
    if (const int found = FindSlot(id); found >= 0 && seconds > 0) {
        Slot& slot = slots_[size_t(found)];
        slot.remaining = std::max(slot.remaining - seconds, 0.f);
    }
}

void SkillSlots::ResetCooldowns() {
    for (Slot& slot : slots_) slot.remaining = 0;
}

int SkillSlots::FindSlot(int id) const {
    const auto found = std::ranges::find(slots_, id, &Slot::id);
    // Without the check of the id, -1 would find an empty slot.
    return id < 0 || found == slots_.end() ? -1 : int(found - slots_.begin());
}
