#include "combat/skills/skill_slots.h"

#include <algorithm>

void SkillSlots::Clear() {
    std::ranges::fill(slots_, Slot{});
}

void SkillSlots::Put(size_t slot, int id, float cooldown) {
    slots_[slot] = id < 0 ? Slot{} : Slot{id, cooldown, cooldown};
}

bool SkillSlots::Add(int id, float cooldown) {
    const auto empty = std::ranges::find(slots_, -1, &Slot::id);
    if (empty == slots_.end() || Find(id) >= 0) return false;
    empty->id = id;
    empty->cooldown = cooldown;
    return true;
}

void SkillSlots::SetCooldown(int id, float cooldown) {
    for (Slot& slot : slots_) {
        if (slot.id != id) continue;
        slot.cooldown = cooldown;
        slot.left = std::min(slot.left, cooldown);
    }
}

void SkillSlots::Hasten(size_t slot, int rate) {
    slots_[slot].haste += rate;
}

void SkillSlots::Strengthen(size_t slot, int rate) {
    slots_[slot].strength += rate;
}

void SkillSlots::CoolDown() {
    constexpr float rounding = 0.001f;  // 60 ticks are 6 seconds, though their sum is slightly less.
    for (Slot& slot : slots_) slot.left = slot.left - Tick < rounding ? 0 : slot.left - Tick;
}

void SkillSlots::Use(size_t slot) {
    Slot& used = slots_[slot];
    used.left = std::max(used.cooldown * (1 - float(used.haste) / 1'000'000), 0.f);
    ++used.uses;
}

void SkillSlots::Cut(int id, float seconds) {
    if (const int found = Find(id); found >= 0 && seconds > 0) {
        Slot& slot = slots_[size_t(found)];
        slot.left = std::max(slot.left - seconds, 0.f);
    }
}

void SkillSlots::ReadyAll() {
    for (Slot& slot : slots_) slot.left = 0;
}

int SkillSlots::Find(int id) const {
    const auto found = std::ranges::find(slots_, id, &Slot::id);
    return id < 0 || found == slots_.end() ? -1 : int(found - slots_.begin());
}
