/*
 * Owns the monsters' slots and reuses them for the whole battle instead of creating monsters per
 * wave. Wear gives slots their figures, Summon puts a monster into one, and Clear empties them
 * all. A wave is sent by filling the list from NewWave and then calling SendWave.
 */
#include "battle/monster_field.h"

#include "assets/assets.h"
#include "battle/battle_tables.h"
#include "combat/combat.h"
#include "combat/fighters/monster.h"
#include "core/format_string.h"
#include "data/store/stages.h"
#include "engine/scene/object.h"

MonsterField::MonsterField(Combat& combat, Object& parent) : combat_(combat), parent_(parent) {
    // The scene holds one monster as the pattern, which becomes slot 0. The other slots are copies
    // of it.
    Object* first = parent.Child(0);
    for (int i = 0; i < Battlefield::Monsters; ++i) {
        Object* made = i == 0 ? first : first->Copy(&parent);
        made->Rename("enemy" + std::to_string(i));
        made->SetActive(false);
        qzMonsters[size_t(i)] = made->Get<Monster>();
        At(i).Join(combat, Battlefield::RankAt(i), i);
    }
}

void MonsterField::Wear(SlotRange slots, int monsterId) {
    for (int i = slots.first; i < slots.first + slots.count; ++i) {
        At(i).AwaitFigure();
        wanted_[size_t(i)] = monsterId;
    }
    const std::string key =
        FormatString::StringFormat(Assets::MonsterPath, DataHandler::GetMonsterPath(monsterId));
    // The data may arrive late. The reference to the parent tells whether the scene still exists,
    // and must be checked before any member is touched.
    SkeletonData::Ask(key, [this, slots, monsterId, scene = Ref<Object>(&parent_)](const SkeletonRef& data) {
        if (!scene) return;
        for (int i = slots.first; i < slots.first + slots.count; ++i) {
            if (wanted_[size_t(i)] != monsterId) continue;  // another one is on its way
            At(i).Wear(monsterId, data);
        }
    });
}

bool MonsterField::Summon(const SpawnOrder& order) {
    const auto [first, count] = order.slots;
    // A single slot is its monster's own, even while the last one still lies there.
    const int slot = count == 1 ? first : combat_.field.shown.NextFree(first, first + count);
    // No slot of the range is free, so the monster doesn't appear and isn't counted.
    if (slot < 0) return false;
    At(slot).Enter({.status = order.status,
                    .type = eMonsterType(order.group),
                    .at = order.position,
                    .wakesAfter = order.waits});
    ++iMonsterCount;
    return true;
}

SpawnOrders& MonsterField::NewWave() {
    wave_.clear();
    return wave_;
}

// The list stays filled until NewWave, so a second call would send the same orders again.
void MonsterField::SendWave() {
    for (const SpawnOrder& order : wave_) Summon(order);
}

void MonsterField::Clear() {
    // The enemy hero's place is empty in battles without one.
    if (Fighter* enemy = combat_.field.fighters[Battlefield::EnemyHero]) enemy->Remove();
    for (Monster* monster : qzMonsters) monster->Remove();
    iMonsterCount = 0;
}
