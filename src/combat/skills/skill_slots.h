#pragma once

#include <span>
#include <vector>

// A hero's active skills and their cooldowns.
class SkillSlots {
public:
    static constexpr float TickSeconds = 0.1f;  // Cooldowns are counted in steps of this length.

    struct Slot {
        bool IsReady() const { return id >= 0 && remaining <= 0; }

        int id = -1;  // -1: empty.
        float cooldown = 1;
        float remaining = 0;      // Seconds until the skill is ready.
        int haste = 0;            // Shortens the cooldown, in millionths.
        int damageBonusRate = 0;  // Millionths.
        int uses = 0;
    };

    explicit SkillSlots(size_t count) : slots_(count) {}

    void Clear();
    // The skill starts with its full cooldown. An id below 0 empties the slot.
    void Equip(size_t slot, int id, float cooldown);
    // Adds a skill, ready to use, to the first empty slot. Returns false if there is none, or if a slot
    // has the skill already.
    bool Add(int id, float cooldown);
    void SetCooldown(int id, float cooldown);
    void AddHaste(size_t slot, int rate);  // An empty slot keeps it for the skill that Add puts there.
    void AddDamageBonus(size_t slot, int rate);

    void StepCooldowns();  // Advances all cooldowns by one tick.
    void Use(size_t slot);
    void CutCooldown(int id, float seconds);
    void ResetCooldowns();  // Makes all skills ready.

    int FindSlot(int id) const;  // Returns the first slot with this skill, or -1.
    std::span<const Slot> Slots() const { return slots_; }
    const Slot& operator[](size_t slot) const { return slots_[slot]; }

private:
    std::vector<Slot> slots_;
};
