/*
 * Stores the rows and player states of the dungeons and mines, and finds them by battle type. Six
 * dungeons have a slot each, reached through GetDungeon. The robot lab branches off before that,
 * because its states are kept by robot. Battle results come in through ApplyDungeonResult, which
 * hands each record that is present to its setter.
 */
#include "store/families/dungeons.h"

#include "data/records/answers/dungeons.h"
#include "store/changes.h"
#include "store/families/awakening.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "store/rows.h"

namespace DataHandler {

void LoadRobotDungeonTable(std::vector<dDungeonInfo> rows) {
    dungeons.robotRows = std::move(rows);
}

void SetRobotDungeonStates(const std::vector<cPlayerDungeonInfo>& states) {
    for (auto& state : states) dungeons.robotStates.Set(state.type, state);
}

void LoadMineTable(std::vector<dSysMine> rows) {
    // Levels come from the order of the rows, starting at 1, and replace what lv held. The third
    // row becomes level 3, so the order of the table matters.
    int level = 0;
    for (auto& row : rows) {
        row.lv = ++level;
        dungeons.mineLevels.Set(level, row);
    }
}

void SetMineStates(const std::vector<cPlayMine>& states) {
    for (auto& state : states) dungeons.mines.Set(state.type, state);
    // GetMineState looks up the number of mines as a type. With an empty map it would ask for type
    // 0, so mine 1 is put in.
    if (states.empty()) dungeons.mines.Set(1, {.type = 1});
}

Dungeon* GetDungeon(eBattleType type) {
    switch (type) {
        case eBattleType::GoldDungeon: return &dungeons.goldVault;
        case eBattleType::EnhanceStoneDungeon: return &dungeons.stoneQuarry;
        case eBattleType::PetDungeon: return &dungeons.petMeadow;
        case eBattleType::AwakenStoneDungeon: return &dungeons.boltFactory;
        case eBattleType::AwakenDungeon: return &dungeons.awakeningTrial;
        case eBattleType::RelicDungeon: return &dungeons.maskTemple;
        default: return nullptr;
    }
}

const dDungeonInfo* GetDungeonRow(eBattleType type) {
    if (type == eBattleType::RobotDungeon) return RowAt(dungeons.robotRows, 0);
    const Dungeon* dungeon = GetDungeon(type);
    return dungeon && dungeon->row ? &*dungeon->row : nullptr;
}

const cPlayerDungeonInfo* GetDungeonState(eBattleType type) {
    // The next level depends on the robots owned, so a change to a robot can change which state is
    // returned here.
    if (type == eBattleType::RobotDungeon) return dungeons.robotStates.Find(GetNextRobotDungeonLevel().robot);
    const Dungeon* dungeon = GetDungeon(type);
    return dungeon && dungeon->state ? &*dungeon->state : nullptr;
}

void SetDungeonState(eBattleType type, const cPlayerDungeonInfo& state) {
    if (type == eBattleType::RobotDungeon) dungeons.robotStates.Set(state.type, state);
    // GetDungeon returns null for RobotDungeon, so the lab's state goes into robotStates alone.
    if (Dungeon* dungeon = GetDungeon(type)) dungeon->state = state;
    RefreshStrength();  // The Trial of Awakening raises the awakening's level, and so the hero's stats.
    Changes::Report(Change::Dungeons, int(type));
}

void ApplyDungeonResult(const nDungeonResultReturn& answer) {
    using enum eBattleType;
    if (answer.playMine) SetMineState(*answer.playMine);
    if (answer.playRobot) SetRobotState(*answer.playRobot);
    if (answer.playAwaken) SetAwakeningState(*answer.playAwaken);
    // Here *state asks whether the answer has the record, and **state reads it. The battle type
    // comes from this list, not from the record.
    for (const auto& [type, state] : {std::pair{GoldDungeon, &answer.playDgGold},
                                      {EnhanceStoneDungeon, &answer.playDgReinStone},
                                      {PetDungeon, &answer.playDgPet},
                                      {AwakenStoneDungeon, &answer.playDgAwakenStone},
                                      {AwakenDungeon, &answer.playDgAwaken},
                                      {RobotDungeon, &answer.playDgRobot},
                                      {RelicDungeon, &answer.playDgRelic}})
        if (*state) SetDungeonState(type, **state);
}

DungeonRules::RobotDungeonLevel GetNextRobotDungeonLevel() {
    std::vector<dSysRobot> rows;
    std::vector<cPlayRobot> owned;
    for (auto& [type, row] : robots.rows) rows.push_back(row);
    for (auto& [type, robot] : robots.states) owned.push_back(robot);
    return DungeonRules::NextRobotDungeonLevel(rows, owned);
}

void ResetDailyDungeonCounts() {
    // Clears the three daily counters and leaves the tickets as they are.
    for (Dungeon* dungeon : {&dungeons.goldVault, &dungeons.stoneQuarry, &dungeons.petMeadow,
                             &dungeons.boltFactory, &dungeons.awakeningTrial, &dungeons.maskTemple})
        dungeon->state->dailyTry = dungeon->state->dailyClear = dungeon->state->dailyFail = 0;
}

const cPlayMine& GetMineState() {
    // Types count from 1, so the number of mines is the type of the newest one.
    return RowOf(dungeons.mines, dungeons.mines.Size(), "mine");
}

// Types must be added without gaps. With mines 1 and 3, GetMineState would take the size, 2, and
// look for a type that isn't there.
void SetMineState(const cPlayMine& mine) {
    dungeons.mines.Set(mine.type, mine);
}

const dSysMine& GetMineLevel(int level) {
    return RowOf(dungeons.mineLevels, level, "mine level");
}

}  // namespace DataHandler
