/*
 * Builds one dungeon with three waves and three levels, which differ only in their id and in the
 * health and attack of their monsters: 10, 20 and 30.
 */
#include "data/records/dungeons.h"

#include "data/records/currency.h"

dDungeonInfo dDungeonInfo::BuiltIn() {
    dDungeonInfo dungeon{.id = 1,
                         .bgId = 1,
                         .wave = 3,
                         .timeOut = 60,
                         .monsterNormal = {1, 3},
                         .monsterEpic = {5, 6},
                         .monsterBoss = {9}};
    for (int n = 1; n <= 3; n++) {
        nDiffRew level;
        level.id = n;
        level.monHp = level.monAtk = 10 * n;
        level.hpInc = 10000;
        level.rewards = {{GoodsType::Currency, Currency::Gold, 2000}};
        // Levels are added in ascending order because the index in `diffs` has to be level - 1.
        dungeon.diffs.push_back(level);
    }
    return dungeon;
}
