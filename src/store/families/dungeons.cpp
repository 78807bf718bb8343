#include "store/families/dungeons.h"

#include "data/records/answers/dungeons.h"
#include "store/changes.h"
#include "store/families/awakening.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "store/rows.h"

namespace DataHandler {

void LoadRobotDungeons(std::vector<dDungeonInfo> data) {
    dungeons.robotRows = std::move(data);
}

void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& data) {
    for (auto& record : data) dungeons.robotPlays.Set(record.type, record);
}

void LoadMineLevels(std::vector<dSysMine> data) {
    int level = 0;
    for (auto& row : data) {
        row.lv = ++level;
        dungeons.mineLevels.Set(level, row);
    }
}

void LoadPlayMine(const std::vector<cPlayMine>& data) {
    for (auto& mine : data) dungeons.mines.Set(mine.type, mine);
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

const cPlayerDungeonInfo* GetDungeonPlay(int kind) {
    const auto type = static_cast<eBattleType>(kind);
    if (type == eBattleType::RobotDungeon) return dungeons.robotPlays.Find(GetMaxRobotDungeon());
    const Dungeon* dungeon = DungeonOf(type);
    return dungeon && dungeon->play ? &*dungeon->play : nullptr;
}

void SetDungeonPlay(eBattleType type, const cPlayerDungeonInfo& play) {
    if (type == eBattleType::RobotDungeon) dungeons.robotPlays.Set(play.type, play);
    if (Dungeon* dungeon = DungeonOf(type)) dungeon->play = play;
    RefreshStrength();  // the awakening's level is that of its dungeon
    Changes::Report(Change::Dungeons, int(type));
}

void TakeDungeonResult(const nDungeonResultReturn& answer) {
    using enum eBattleType;
    if (answer.playMine) SetMine(answer.playMine->type, *answer.playMine);
    if (answer.playRobot) SetPlayRobot(answer.playRobot->type, *answer.playRobot);
    if (answer.playAwaken) TakeAwakening(*answer.playAwaken);
    for (const auto& [type, play] : {std::pair{GoldDungeon, &answer.playDgGold},
                                     {EnhanceStoneDungeon, &answer.playDgReinStone},
                                     {PetDungeon, &answer.playDgPet},
                                     {AwakenStoneDungeon, &answer.playDgAwakenStone},
                                     {AwakenDungeon, &answer.playDgAwaken},
                                     {RobotDungeon, &answer.playDgRobot},
                                     {RelicDungeon, &answer.playDgRelic}})
        if (*play) SetDungeonPlay(type, **play);
}

DungeonRules::RobotTrial GetNextRobotTrial() {
    std::vector<dSysRobot> rows;
    std::vector<cPlayRobot> owned;
    for (auto& [type, row] : robots.rows) rows.push_back(row);
    for (auto& [type, robot] : robots.plays) owned.push_back(robot);
    return DungeonRules::NextRobotTrial(rows, owned);
}

void ResetDungeonDay() {
    for (Dungeon* dungeon : {&dungeons.gold, &dungeons.reinStone, &dungeons.pet, &dungeons.awakenStone,
                             &dungeons.awaken, &dungeons.relic})
        dungeon->play->dailyTry = dungeon->play->dailyClear = dungeon->play->dailyFail = 0;
}

int GetMaxRobotDungeon() {
    const cPlayRobot* newest = GetNewestRobot();
    if (!newest) return 1;
    const bool grown = newest->lv >= int(GetRobotRow(newest->type).levels.size());
    return grown && robots.rows.Contains(newest->type + 1) ? newest->type + 1 : newest->type;
}

const cPlayMine& GetPlayMine() {
    return RowOf(dungeons.mines, dungeons.mines.Size(), "mine");
}

void SetMine(int type, cPlayMine mine) {
    dungeons.mines.Set(type, mine);
}

const dSysMine& GetMineLevel(int id) {
    return RowOf(dungeons.mineLevels, id, "mine level");
}

}  // namespace DataHandler
