#pragma once

#include <vector>

#include "data/records/battle_type.h"
#include "data/records/stages.h"

// What the monsters of a dungeon's level have, and how each kind of them behaves.
struct DungeonStat {
    BigInt biMonAtk, biMonHp, iMonDef;
    int iMonPierce = 0;
    std::vector<MonsterOption> MonstatN, MonstatE, MonstatB;
};
DungeonStat SettingDungeonStat(eBattleType type, int level, int wave);
