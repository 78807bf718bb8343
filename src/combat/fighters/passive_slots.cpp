/*
 * Passes battle time and events on to the passives in a hero's slots and adds up their stats,
 * holding back all events until the delay set by Restart is over.
 */
#include "combat/fighters/passive_slots.h"

#include <utility>

void PassiveSlots::Equip(size_t slot, int id, std::unique_ptr<Passive> passive) {
    if (slots_[slot].passive) slots_[slot].passive->End();
    // The new slot has started unset, so a passive equipped in mid-battle hears Start in the next
    // PassTime without a delay.
    slots_[slot] = {id > 0 ? id : -1, std::move(passive)};
}

void PassiveSlots::Restart(float delay) {
    for (Slot& slot : slots_) {
        if (slot.passive) slot.passive->End();
        slot.started = false;
    }
    delay_ = delay;
}

void PassiveSlots::PassTime(float dt) {
    if (delay_ > 0 && (delay_ -= dt) > 0) return;
    for (Slot& slot : slots_)
        if (slot.passive && !std::exchange(slot.started, true)) slot.passive->Hear(PassiveTrigger::Start);
}

void PassiveSlots::Trigger(PassiveTrigger trigger) {
    if (delay_ > 0) return;
    for (Slot& slot : slots_)
        if (slot.passive) slot.passive->Hear(trigger);
}

int64_t PassiveSlots::Stat(size_t slot, eEffectType type) const {
    return slots_[slot].passive ? slots_[slot].passive->Stat(type) : 0;
}

int64_t PassiveSlots::Sum(eEffectType type) const {
    int64_t sum = 0;
    for (size_t slot = 0; slot < Count; ++slot) sum += Stat(slot, type);
    return sum;
}
