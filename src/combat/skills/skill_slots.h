#pragma once

#include <span>
#include <vector>

// The active skills that one hero has at hand, and how long each still cools down. It has no widgets.
class SkillSlots {
public:
    static constexpr float Tick = 0.1f;  // seconds in which cooldowns are counted

    struct Slot {
        bool Ready() const { return id >= 0 && left <= 0; }

        int id = -1;  // empty
        float cooldown = 1;
        float left = 0;
        int haste = 0;     // millionths off its cooldown
        int strength = 0;  // millionths more damage
        int uses = 0;
    };

    explicit SkillSlots(size_t count) : slots_(count) {}

    void Clear();
    void Put(size_t slot, int id, float cooldown);  // it begins on its whole cooldown; an id below 0: none
    bool Add(int id, float cooldown);  // ready, into the first empty slot; false when full or there already
    void SetCooldown(int id, float cooldown);
    void Hasten(size_t slot, int rate);  // an empty slot keeps it for the skill to come
    void Strengthen(size_t slot, int rate);

    void CoolDown();  // by one tick
    void Use(size_t slot);
    void Cut(int id, float seconds);
    void ReadyAll();

    int Find(int id) const;  // its first slot, or -1
    std::span<const Slot> All() const { return slots_; }
    const Slot& operator[](size_t slot) const { return slots_[slot]; }

private:
    std::vector<Slot> slots_;
};
