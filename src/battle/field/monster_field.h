#pragma once

#include <array>
#include <string>

#include "battle/spawn/spawn_order.h"
#include "combat/battlefield.h"

struct Combat;
class Monster;
class Object;

// The monsters of all battles. Their objects are created once, and each battle loads the figures that it
// needs.
class MonsterField {
public:
    MonsterField(Combat& combat, Object& parent);  // Fills the parent with copies of its first child.

    // Loads a monster's figure for those of the slots that have no living monster. A monster that is spawned
    // meanwhile appears as soon as its figure is loaded.
    void LoadFigures(SlotRange slots, const dMonster& row);
    int Spawn(const SpawnOrder& order);  // Returns the monster's slot, or -1 if none is free.
    void Spawn(const SpawnOrders& orders);
    void OnMonsterDied(int slot);
    void Clear();

    Monster& At(int slot) const { return *slots_[size_t(slot)].monster; }
    // Returns the order of the slot's last monster.
    const SpawnOrder& SpawnOrderOf(int slot) const { return slots_[size_t(slot)].order; }
    int AliveCount() const { return aliveCount_; }

private:
    struct Slot {
        Monster* monster = nullptr;
        std::string figure;  // The figure may still be loading.
        SpawnOrder order;
        bool alive = false;  // A monster counts as alive while its figure is loading.
    };
    int FindFreeSlot(SlotRange range) const;

    Combat& combat_;
    Object& parent_;
    std::array<Slot, Battlefield::MonsterSlots> slots_;
    int aliveCount_ = 0;
};
