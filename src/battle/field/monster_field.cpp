/*
 * Reuses a fixed set of monster objects as slots. Spawn finds a free slot, loads a figure if the
 * slot last had another one, and lets the monster enter. OnMonsterDied ends its life in the count,
 * though a body that is still shown can keep the slot from being reused. aliveCount_ mirrors the
 * alive flags, so the two must change together.
 */
#include "battle/field/monster_field.h"

#include <algorithm>

#include "assets/assets.h"
#include "combat/combat.h"
#include "combat/fighters/monster.h"
#include "core/format_string.h"
#include "engine/scene/object.h"

namespace {

constexpr int EndOf(SlotRange range) {
    // Cuts off a range that reaches past the last slot, so that the loops stay inside the array.
    return std::min(range.End(), Battlefield::MonsterSlots);
}

}  // namespace

MonsterField::MonsterField(Combat& combat, Object& parent) : combat_(combat), parent_(parent) {
    Object* first = parent.Child(0);
    for (int i = 0; i < Battlefield::MonsterSlots; ++i) {
        Object* copy = i == 0 ? first : first->Copy(&parent);
        copy->Rename("enemy" + std::to_string(i));
        copy->SetActive(false);
        slots_[size_t(i)].monster = copy->Get<Monster>();
        At(i).Join(combat, Battlefield::MonsterRankAt(i), i);
    }
}

void MonsterField::LoadFigures(SlotRange slots, const dMonster& row) {
    for (int i = slots.first; i < EndOf(slots); ++i) {
        if (slots_[size_t(i)].alive) continue;
        At(i).AwaitFigure();
        // Noted before the load starts, since wear compares it when the data arrives.
        slots_[size_t(i)].figure = row.path;
    }
    const auto wear = [this, slots, figure = row.path,
                       parent = Ref<Object>(&parent_)](const SkeletonRef& data) {
        if (!parent) return;  // The battle scene has been closed.
        // A slot may have asked for another figure meanwhile.
        for (int i = slots.first; i < EndOf(slots); ++i)
            if (slots_[size_t(i)].figure == figure) At(i).Wear(data);
    };
    SkeletonData::LoadAsync(Text::Format(Assets::MonsterPath, row.path), wear);
}

// A slot is free when its last monster's body has disappeared. If the range has only one slot, the next
// monster doesn't wait for that.
int MonsterField::FindFreeSlot(SlotRange range) const {
    for (int i = range.first; i < EndOf(range); ++i)
        if (!slots_[size_t(i)].alive && (range.count == 1 || !combat_.field.shown.Has(i))) return i;
    return -1;
}

int MonsterField::Spawn(const SpawnOrder& order) {
    const int free = FindFreeSlot(order.slots);
    if (free < 0) return -1;
    Slot& slot = slots_[size_t(free)];
    // Must come before alive is set, because LoadFigures skips living slots. A slot that already
    // has this figure, or still waits for it, doesn't ask again, even after Clear.
    if (slot.figure != order.row.path) LoadFigures({free, 1}, order.row);
    slot.order = order;
    slot.alive = true;
    ++aliveCount_;
    slot.monster->Enter({.baseStats = order.baseStats,
                         .type = static_cast<eMonsterType>(order.row.group),
                         .position = order.position,
                         .facesRight = order.facesRight,
                         .asleep = order.asleep,
                         .wakeDelay = order.wakeDelay,
                         .protection = order.undying ? Protection::Undying : Protection::None,
                         .towerEffects = order.effects});
    return free;
}

void MonsterField::Spawn(const SpawnOrders& orders) {
    // An order that finds no free slot is dropped, and the ones after it are still tried.
    for (const SpawnOrder& order : orders) Spawn(order);
}

void MonsterField::OnMonsterDied(int slot) {
    // A second report of the same death would otherwise lower the count twice.
    if (!slots_[size_t(slot)].alive) return;
    slots_[size_t(slot)].alive = false;
    --aliveCount_;
}

void MonsterField::Clear() {
    for (Slot& slot : slots_) {
        slot.monster->Remove();
        slot.alive = false;
    }
    aliveCount_ = 0;
}
