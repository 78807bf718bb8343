#include "battle/spawn/spawn_order.h"

#include <algorithm>

#include "combat/hit.h"
#include "store/families/player.h"
#include "store/families/stages.h"

using DataHandler::Const;

MonsterStrength MonsterStrength::OfElite() const {
    return {Damage::Part(attack, Const->monEliteAtk), Damage::Part(health, Const->monEliteHp), defense,
            pierce};
}

MonsterStrength MonsterStrength::OfBoss() const {
    return {Damage::Part(attack, Const->monBossAtk), Damage::Part(health, Const->monBossHp), defense, pierce};
}

SpawnOrder OrderFor(const dMonster& row, const MonsterStrength& strength, SlotRange slots) {
    return {.row = row,
            .slots = slots,
            .status = {.attack = strength.attack,
                       .health = std::max(strength.health, BigInt(1)),
                       .defense = strength.defense,
                       .pierce = strength.pierce,
                       .moveSpeed = float(row.movSpeed),
                       .attackSpeed = float(row.atkSpeed),
                       .range = float(row.range),
                       .sight = float(row.detRange)}};
}

const dMonster& MonsterIn(const std::vector<int>& ids, size_t index) {
    return DataHandler::GetMonster(index < ids.size() ? ids[index] : 0);
}
