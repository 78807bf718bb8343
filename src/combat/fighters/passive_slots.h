#pragma once

#include <array>
#include <memory>

#include "combat/fighters/passive.h"

// A hero's passive skills. Each slot owns its own, also where two hold the same skill.
class PassiveSlots {
public:
    static constexpr size_t Count = 3;

    void Equip(size_t slot, int id, std::unique_ptr<Passive> passive = nullptr);  // an id below 1: none
    void Restart(float delay = 0);  // all end, and start anew after so many seconds of battle
    void PassTime(float dt);
    void Trigger(PassiveTrigger trigger);  // nobody hears it while they wait

    int Id(size_t slot) const { return slots_[slot].id; }  // -1: empty
    int64_t Stat(size_t slot, eEffectType type) const;
    int64_t Sum(eEffectType type) const;

private:
    struct Slot {
        int id = -1;
        std::unique_ptr<Passive> passive;
        bool started = false;
    };
    std::array<Slot, Count> slots_;
    float delay_ = 0;
};
