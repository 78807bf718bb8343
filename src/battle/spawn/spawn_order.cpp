/*
 * Builds the order that describes a monster before it appears, from its row and the strength its
 * battle gives it. A caller applies AsElite or AsBoss first if the monster has a rank, then
 * MakeSpawnOrder, and sets the position itself.
 */
#include "battle/spawn/spawn_order.h"

#include <algorithm>

#include "combat/hit.h"
#include "store/families/player.h"
#include "store/families/stages.h"

using DataHandler::Const;

MonsterStrength MonsterStrength::AsElite() const {
    return {Damage::Scaled(attack, Const->monEliteAtk), Damage::Scaled(health, Const->monEliteHp), defense,
            pierce};
}

MonsterStrength MonsterStrength::AsBoss() const {
    return {Damage::Scaled(attack, Const->monBossAtk), Damage::Scaled(health, Const->monBossHp), defense,
            pierce};
}

// Health is at least 1, so a table value of 0 can't create a monster without health. The row is
// copied into the order.
SpawnOrder MakeSpawnOrder(const dMonster& row, const MonsterStrength& strength, SlotRange slots) {
    return {.row = row,
            .slots = slots,
            .baseStats = {.attack = strength.attack,
                          .health = std::max(strength.health, BigInt(1)),
                          .defense = strength.defense,
                          .pierce = strength.pierce,
                          .moveSpeed = float(row.movSpeed),
                          .attackSpeed = float(row.atkSpeed),
                          .range = float(row.range),
                          .sight = float(row.detRange)}};
}

const dMonster& MonsterAt(const std::vector<int>& ids, size_t index) {
    return DataHandler::GetMonster(index < ids.size() ? ids[index] : 0);
}
