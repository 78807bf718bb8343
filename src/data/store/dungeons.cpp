#include "data/store/dungeons.h"

#include "data/store/robots.h"
#include "data/store/rows.h"

namespace DataHandler {

void LoadDungeonInfoGuardian(std::vector<dDungeonInfo> data) {
    sysDgGuardian = std::move(data);
}

void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& data) {
    for (auto& record : data) PlayDungeonRobot.Set(record.type, record);
}

void LoadSysMine(std::vector<dSysMine> data) {
    int level = 0;
    for (auto& row : data) {
        row.lv = ++level;
        dungeons.sysMine.Set(level, row);
    }
}

void LoadPlayMine(const std::vector<cPlayMine>& data) {
    for (auto& mine : data) dungeons.playMine.Set(mine.type, mine);
    if (data.empty()) dungeons.playMine.Set(1, {.type = 1});
}

Dungeon* DungeonOf(eBattleType type) {
    switch (type) {
        case eBattleType::GoldDungeon: return &dungeons.gold;
        case eBattleType::EnhanceStoneDungeon: return &dungeons.reinStone;
        case eBattleType::PetDungeon: return &dungeons.pet;
        case eBattleType::AwakenStoneDungeon: return &dungeons.awakenStone;
        case eBattleType::AwakenDungeon: return &dungeons.awaken;
        case eBattleType::RelicDungeon: return &dungeons.relic;
        default: return nullptr;
    }
}

const dDungeonInfo* GetDungeonTypeInfo(eBattleType type) {
    if (type == eBattleType::RobotDungeon) return RowAt(sysDgGuardian, 0);
    const Dungeon* dungeon = DungeonOf(type);
    return dungeon && dungeon->sys ? &*dungeon->sys : nullptr;
}

const std::vector<dDungeonInfo>& GetSysDungeonGuardians() {
    return sysDgGuardian;
}

const cPlayerDungeonInfo& GetPlayerDungeonInfo(int itype) {
    return RowOf(PlayDungeonRobot, itype, "robot dungeon");
}

const cPlayerDungeonInfo* GetPlayerDungeonInfoKind(int kind) {
    const auto type = static_cast<eBattleType>(kind);
    if (type == eBattleType::RobotDungeon) return PlayDungeonRobot.Find(GetMaxRobotDungeon());
    const Dungeon* dungeon = DungeonOf(type);
    return dungeon && dungeon->play ? &*dungeon->play : nullptr;
}

int GetDungeonTicketCount(int type) {
    const Dungeon* dungeon = DungeonOf(static_cast<eBattleType>(type));
    return dungeon ? dungeon->play->ticket : 0;
}

int GetDungeonClearLevel(int i) {
    const Dungeon* dungeon = DungeonOf(static_cast<eBattleType>(i));
    return dungeon && dungeon->play ? dungeon->play->lv - 1 : 0;
}

int GetMaxRobotDungeon() {
    const cPlayRobot* newest = GetMaxRobot();
    if (!newest) return 1;
    const bool grown = newest->lv >= static_cast<int>(GetSysRobot(newest->type).levels.size());
    return grown && GetSysGuardians().Contains(newest->type + 1) ? newest->type + 1 : newest->type;
}

const cPlayMine& GetPlayMine() {
    return RowOf(dungeons.playMine, dungeons.playMine.Size(), "mine");
}

void SetMine(int type, cPlayMine mine) {
    dungeons.playMine.Set(type, mine);
}

const OrderedMap<int, dSysMine>& GetSysMines() {
    return dungeons.sysMine;
}

const dSysMine& GetSysMine(int id) {
    return RowOf(dungeons.sysMine, id, "mine level");
}

}  // namespace DataHandler
