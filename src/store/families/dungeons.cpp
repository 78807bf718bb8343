#include "store/families/dungeons.h"

#include "data/records/answers/dungeons.h"
#include "store/changes.h"
#include "store/families/awakening.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "store/rows.h"

namespace DataHandler {

void LoadRobotDungeons(std::vector<dDungeonInfo> rows) {
    dungeons.robotRows = std::move(rows);
}

void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& states) {
    for (auto& state : states) dungeons.robotPlays.Set(state.type, state);
}

void LoadMineLevels(std::vector<dSysMine> rows) {
    int level = 0;
    for (auto& row : rows) {
        row.lv = ++level;
        dungeons.mineLevels.Set(level, row);
    }
}

void LoadPlayMine(const std::vector<cPlayMine>& states) {
    for (auto& state : states) dungeons.mines.Set(state.type, state);
    if (states.empty()) dungeons.mines.Set(1, {.type = 1});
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

const cPlayerDungeonInfo* GetDungeonPlay(int battleType) {
    const auto type = static_cast<eBattleType>(battleType);
    if (type == eBattleType::RobotDungeon) return dungeons.robotPlays.Find(GetMaxRobotDungeon());
    const Dungeon* dungeon = DungeonOf(type);
    return dungeon && dungeon->play ? &*dungeon->play : nullptr;
}

void SetDungeonPlay(eBattleType type, const cPlayerDungeonInfo& state) {
    if (type == eBattleType::RobotDungeon) dungeons.robotPlays.Set(state.type, state);
    if (Dungeon* dungeon = DungeonOf(type)) dungeon->play = state;
    RefreshStrength();  // The awakening's level depends on its dungeon.
    Changes::Report(Change::Dungeons, int(type));
}

void TakeDungeonResult(const nDungeonResultReturn& answer) {
    using enum eBattleType;
    if (answer.playMine) SetMine(answer.playMine->type, *answer.playMine);
    if (answer.playRobot) SetPlayRobot(answer.playRobot->type, *answer.playRobot);
    if (answer.playAwaken) TakeAwakening(*answer.playAwaken);
    for (const auto& [type, state] : {std::pair{GoldDungeon, &answer.playDgGold},
                                      {EnhanceStoneDungeon, &answer.playDgReinStone},
                                      {PetDungeon, &answer.playDgPet},
                                      {AwakenStoneDungeon, &answer.playDgAwakenStone},
                                      {AwakenDungeon, &answer.playDgAwaken},
                                      {RobotDungeon, &answer.playDgRobot},
                                      {RelicDungeon, &answer.playDgRelic}})
        if (*state) SetDungeonPlay(type, **state);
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
    const bool isComplete = newest->lv >= int(GetRobotRow(newest->type).levels.size());
    return isComplete && robots.rows.Contains(newest->type + 1) ? newest->type + 1 : newest->type;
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
