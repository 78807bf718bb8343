#include "battle/field/monster_field.h"

#include <algorithm>

#include "assets/assets.h"
#include "battle/field/monster_habit.h"
#include "combat/combat.h"
#include "combat/fighters/monster.h"
#include "core/format_string.h"
#include "engine/scene/object.h"

namespace {

constexpr int EndOf(SlotRange range) {
    return std::min(range.End(), Battlefield::Monsters);
}

}  // namespace

MonsterField::MonsterField(Combat& combat, Object& parent) : combat_(combat), parent_(parent) {
    Object* first = parent.Child(0);
    for (int i = 0; i < Battlefield::Monsters; ++i) {
        Object* copy = i == 0 ? first : first->Copy(&parent);
        copy->Rename("enemy" + std::to_string(i));
        copy->SetActive(false);
        slots_[size_t(i)].monster = copy->Get<Monster>();
        At(i).Join(combat, Battlefield::RankAt(i), i);
    }
}

void MonsterField::Dress(SlotRange slots, const dMonster& row) {
    for (int i = slots.first; i < EndOf(slots); ++i) {
        if (slots_[size_t(i)].alive) continue;
        At(i).AwaitFigure();
        slots_[size_t(i)].figure = row.path;
    }
    const auto wear = [this, slots, figure = row.path,
                       scene = Ref<Object>(&parent_)](const SkeletonRef& data) {
        if (!scene) return;
        // A slot may have asked for another figure meanwhile.
        for (int i = slots.first; i < EndOf(slots); ++i)
            if (slots_[size_t(i)].figure == figure) At(i).Wear(data);
    };
    SkeletonData::Ask(Text::Format(Assets::MonsterPath, row.path), wear);
}

// A monster with a single slot can appear while the last one still lies there.
int MonsterField::FreeSlot(SlotRange range) const {
    for (int i = range.first; i < EndOf(range); ++i)
        if (!slots_[size_t(i)].alive && (range.count == 1 || !combat_.field.shown.Has(i))) return i;
    return -1;
}

int MonsterField::Summon(const SpawnOrder& order) {
    const int free = FreeSlot(order.slots);
    if (free < 0) return -1;
    Slot& slot = slots_[size_t(free)];
    if (slot.figure != order.row.path) Dress({free, 1}, order.row);
    slot.order = order;
    slot.alive = true;
    ++alive_;
    slot.monster->Enter({.status = order.status,
                         .type = static_cast<eMonsterType>(order.row.group),
                         .at = order.position,
                         .facesRight = order.facesRight,
                         .asleep = order.asleep,
                         .wakesAfter = order.waits,
                         .protection = order.undying ? Protection::Undying : Protection::None,
                         .effects = order.effects});
    return free;
}

void MonsterField::Summon(const SpawnOrders& orders) {
    for (const SpawnOrder& order : orders) Summon(order);
}

void MonsterField::BlowLanded(int slot) {
    MonsterHabit::Follow(OrderOf(slot).row.id, &MonsterHabit::Actions::onBlow, *this, slot);
}

void MonsterField::Fell(int slot) {
    if (!slots_[size_t(slot)].alive) return;
    slots_[size_t(slot)].alive = false;
    --alive_;
    MonsterHabit::Follow(OrderOf(slot).row.id, &MonsterHabit::Actions::onDeath, *this, slot);
}

Targets MonsterField::Hero() const {
    return combat_.dispatch.Friends();
}

void MonsterField::Clear() {
    for (Slot& slot : slots_) {
        slot.monster->Remove();
        slot.alive = false;
    }
    alive_ = 0;
}
