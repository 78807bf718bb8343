/*
 * Fills and reads the shared dungeon state. Battle types with a single dungeon are mapped to their
 * slot by one switch; the robots' dungeon is a special case, with a record for each robot type.
 * Mines are kept by type and their levels by number. Storing a dungeon's progress also refreshes
 * the player's strength.
 */
#include "data/store/dungeons.h"

#include "data/store/robots.h"
#include "data/store/rows.h"
#include "data/store/strength.h"

namespace DataHandler {

void LoadRobotDungeons(std::vector<dDungeonInfo> data) {
    dungeons.robotRows = std::move(data);
}

void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& data) {
    for (auto& record : data) dungeons.robotPlays.Set(record.type, record);
}

void LoadMineLevels(std::vector<dSysMine> data) {
    // The position decides the level, whatever lv the row came with: the third row becomes level 3
    // and gets key 3.
    int level = 0;
    for (auto& row : data) {
        row.lv = ++level;
        dungeons.mineLevels.Set(level, row);
    }
}

void LoadPlayMine(const std::vector<cPlayMine>& data) {
    for (auto& mine : data) dungeons.mines.Set(mine.type, mine);
    // GetPlayMine looks up the key that equals the number of mines, so a player without one gets
    // mine 1 to be found there.
    if (data.empty()) dungeons.mines.Set(1, {.type = 1});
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

const dDungeonInfo* GetDungeonRow(eBattleType type) {
    if (type == eBattleType::RobotDungeon) return RowAt(dungeons.robotRows, 0);
    const Dungeon* dungeon = DungeonOf(type);
    return dungeon && dungeon->row ? &*dungeon->row : nullptr;
}

const cPlayerDungeonInfo& GetRobotDungeonPlay(int type) {
    return RowOf(dungeons.robotPlays, type, "robot dungeon");
}

const cPlayerDungeonInfo* GetDungeonPlay(int kind) {
    const auto type = static_cast<eBattleType>(kind);
    if (type == eBattleType::RobotDungeon) return dungeons.robotPlays.Find(GetMaxRobotDungeon());
    const Dungeon* dungeon = DungeonOf(type);
    return dungeon && dungeon->play ? &*dungeon->play : nullptr;
}

void SetDungeonPlay(eBattleType type, const cPlayerDungeonInfo& play) {
    // For the robots DungeonOf gives null, so at most one of the two stores takes effect.
    if (type == eBattleType::RobotDungeon) dungeons.robotPlays.Set(play.type, play);
    if (Dungeon* dungeon = DungeonOf(type)) dungeon->play = play;
    RefreshStrength();  // the awakening's level is that of its dungeon
}

void ResetDungeonDay() {
    for (Dungeon* dungeon : {&dungeons.gold, &dungeons.reinStone, &dungeons.pet, &dungeons.awakenStone,
                             &dungeons.awaken, &dungeons.relic})
        dungeon->play->dailyClear = 0;
}

int GetDungeonTicketCount(int type) {
    const Dungeon* dungeon = DungeonOf(static_cast<eBattleType>(type));
    return dungeon ? dungeon->play->ticket : 0;
}

int GetDungeonClearLevel(int type) {
    const Dungeon* dungeon = DungeonOf(static_cast<eBattleType>(type));
    // lv is one above the last cleared level: lv 5 means 4 cleared. Without a record it is 0.
    return dungeon && dungeon->play ? dungeon->play->lv - 1 : 0;
}

int GetMaxRobotDungeon() {
    const cPlayRobot* newest = GetNewestRobot();
    if (!newest) return 1;
    // The next robot's dungeon opens once the newest robot has reached its last level and a next
    // robot exists. With 10 level rows, robot 2 at lv 10 gives 3, at lv 9 still 2.
    const bool grown = newest->lv >= static_cast<int>(GetRobotRow(newest->type).levels.size());
    return grown && robots.rows.Contains(newest->type + 1) ? newest->type + 1 : newest->type;
}

const cPlayMine& GetPlayMine() {
    // The count serves as the key, which gives the highest mine as long as types run from 1
    // without gaps: 3 mines give type 3.
    return RowOf(dungeons.mines, dungeons.mines.Size(), "mine");
}

void SetMine(int type, cPlayMine mine) {
    dungeons.mines.Set(type, mine);
}

const dSysMine& GetMineLevel(int id) {
    return RowOf(dungeons.mineLevels, id, "mine level");
}

}  // namespace DataHandler
