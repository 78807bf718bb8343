#pragma once

#include <array>
#include <string>

#include "battle/spawn_order.h"
#include "combat/battlefield.h"

struct Combat;
class Object;
class Monster;

// The monsters of all battles: made once, dressed in the figures of the place, and sent onto the field as
// ordered.
class MonsterField {
public:
    // Copies of the first child of `parent`.
    MonsterField(Combat& combat, Object& parent);

    // Loads a monster's figure for these slots. Who is summoned into them meanwhile appears with it.
    void Wear(SlotRange slots, int monsterId);
    bool Summon(const SpawnOrder& order);  // false when there is no room
    // A whole wave: it is written into the orders, which then are sent.
    SpawnOrders& NewWave();
    void SendWave();
    void Clear();  // UnsummonMon: the whole enemy side is gone at once

    Monster& At(int slot) const { return *qzMonsters[size_t(slot)]; }
    int Alive() const { return iMonsterCount; }
    bool Died() { return --iMonsterCount <= 0; }  // true when it was the last one

private:
    Combat& combat_;
    Object& parent_;
    std::array<Monster*, Battlefield::Monsters> qzMonsters{};
    std::array<int, Battlefield::Monsters> wanted_{};  // the figure that each slot waits for or wears
    SpawnOrders wave_;
    int iMonsterCount = 0;
};
