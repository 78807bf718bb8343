#pragma once

#include <array>
#include <string>

#include "battle/spawn/spawn_order.h"
#include "combat/battlefield.h"
#include "combat/dispatch.h"

struct Combat;
class Monster;
class Object;

// The monsters of all battles: made once, dressed in the figures of the place, and sent onto the field as
// ordered.
class MonsterField {
public:
    MonsterField(Combat& combat, Object& parent);  // fills it with copies of its first child

    // Loads a monster's figure ahead, for those of the slots that are free. A monster that is summoned
    // earlier appears when its figure is loaded.
    void Dress(SlotRange slots, const dMonster& row);
    int Summon(const SpawnOrder& order);  // the slot that it took, or -1 where there was no room
    void Summon(const SpawnOrders& orders);
    void BlowLanded(int slot);
    void Fell(int slot);
    void Clear();

    Monster& At(int slot) const { return *slots_[size_t(slot)].monster; }
    const SpawnOrder& OrderOf(int slot) const { return slots_[size_t(slot)].order; }  // the last one
    int Alive() const { return alive_; }
    Targets Hero() const;  // the target of the monsters

private:
    struct Slot {
        Monster* monster = nullptr;
        std::string figure;  // that it wears or waits for
        SpawnOrder order;
        bool alive = false;  // also while it waits for its figure
    };
    int FreeSlot(SlotRange range) const;

    Combat& combat_;
    Object& parent_;
    std::array<Slot, Battlefield::Monsters> slots_;
    int alive_ = 0;
};
