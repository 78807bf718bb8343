#pragma once

#include <span>
#include <vector>

// A hero's active skills and their cooldowns. It has no widgets.
class SkillSlots {
public:
    static constexpr float Tick = 0.1f;  // Cooldowns are counted in steps of this length.

    struct Slot {
        bool Ready() const { return id >= 0 && left <= 0; }

        int id = -1;  // -1: empty.
        float cooldown = 1;
        float left = 0;
        int haste = 0;     // Shortens the cooldown, in millionths.
        int strength = 0;  // Millionths.
        int uses = 0;
    };

    explicit SkillSlots(size_t count) : slots_(count) {}

    void Clear();
    // Starts with the full cooldown. An id below 0 empties the slot.
    void Put(size_t slot, int id, float cooldown);
    // Adds a skill, ready to use, to the first empty slot. Returns false if there is none, or if the skill is
    // there already.
    bool Add(int id, float cooldown);
    void SetCooldown(int id, float cooldown);
    void Hasten(size_t slot, int rate);  // An empty slot keeps it for its next skill.
    void Strengthen(size_t slot, int rate);

    void CoolDown();  // Advances all cooldowns by one tick.
    void Use(size_t slot);
    void Cut(int id, float seconds);
    void ReadyAll();

    int Find(int id) const;  // Returns the first slot with this skill, or -1.
    std::span<const Slot> All() const { return slots_; }
    const Slot& operator[](size_t slot) const { return slots_[slot]; }

private:
    std::vector<Slot> slots_;
};
