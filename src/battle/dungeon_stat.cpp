/*
 * Builds the figures of a dungeon's monsters from its table row, the level's entry and the wave.
 */
#include "battle/dungeon_stat.h"

#include "data/store/dungeons.h"
#include "data/store/stages.h"

namespace {

std::vector<MonsterOption> OptionsOf(const std::vector<int>& ids) {
    std::vector<MonsterOption> options;
    // An unknown id still gets a default entry, so positions match the list of ids.
    for (int id : ids) options.push_back(DataHandler::GetMonsterStat(id).value_or(MonsterOption{}));
    return options;
}

}  // namespace

DungeonStat SettingDungeonStat(eBattleType type, int level, int wave) {
    DungeonStat stat;
    const dDungeonInfo* info = DataHandler::GetDungeonRow(type);
    // Levels count from 1; an unknown dungeon or level yields the default figures.
    if (!info || level < 1 || size_t(level) > info->diffs.size()) return stat;
    const nMon& mon = info->diffs[size_t(level) - 1];
    stat.biMonAtk = mon.monAtk;
    stat.biMonHp = mon.monHp;
    stat.iMonDef = mon.monDef;
    stat.iMonPierce = mon.pierce;
    // Only here does the wave matter: with 1000 health and an increase of 50, wave 3 has 1150.
    if (type == eBattleType::EnhanceStoneDungeon) stat.biMonHp += BigInt(mon.hpInc) * wave;
    stat.MonstatN = OptionsOf(info->monsterNormal);
    stat.MonstatE = OptionsOf(info->monsterEpic);
    // Where a single opponent waits, it is the dungeon's only figure.
    const bool single = type == eBattleType::AwakenStoneDungeon || type == eBattleType::RobotDungeon;
    stat.MonstatB = single ? stat.MonstatN : OptionsOf(info->monsterBoss);
    return stat;
}
