#pragma once

#include <vector>

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/rules/dungeon_rules.h"
#include "store/loaded.h"

// The dungeons, and the bolt mine. The robot lab is one dungeon, but the player has a state in it for each
// robot.
namespace DataHandler {

// A dungeon's row in the master tables, and the player's state in it.
struct Dungeon {
    Loaded<dDungeonInfo> row;
    Loaded<cPlayerDungeonInfo> state;
};

struct DungeonState {
    Dungeon goldVault, stoneQuarry, petMeadow, boltFactory, awakeningTrial, maskTemple;
    std::vector<dDungeonInfo> robotRows;              // The robot lab. Only the first row is used.
    OrderedMap<int, cPlayerDungeonInfo> robotStates;  // Keys are types of robots.
    OrderedMap<int, dSysMine> mineLevels;             // Keys are levels.
    OrderedMap<int, cPlayMine> mines;                 // Keys are types of mines.
};
extern DungeonState dungeons;

void LoadRobotDungeonTable(std::vector<dDungeonInfo> rows);
void SetRobotDungeonStates(const std::vector<cPlayerDungeonInfo>& states);
void LoadMineTable(std::vector<dSysMine> rows);
void SetMineStates(const std::vector<cPlayMine>& states);

// Returns the dungeon of a battle type. Returns null for the robot lab (RobotDungeon), and for battles that
// aren't dungeons.
Dungeon* GetDungeon(eBattleType type);
// For the robot lab, the next two functions return its only row, and the player's state for the robot that
// the next win builds or levels up.
const dDungeonInfo* GetDungeonRow(eBattleType type);
const cPlayerDungeonInfo* GetDungeonState(eBattleType type);
void SetDungeonState(eBattleType type, const cPlayerDungeonInfo& state);
void ApplyDungeonResult(const nDungeonResultReturn& answer);
DungeonRules::RobotDungeonLevel GetNextRobotDungeonLevel();
void ResetDailyDungeonCounts();  // Skips the robot lab, whose daily counts aren't used.

const cPlayMine& GetMineState();  // Returns the newest mine. So far, each player has only one.
void SetMineState(const cPlayMine& mine);
const dSysMine& GetMineLevel(int level);

}  // namespace DataHandler
