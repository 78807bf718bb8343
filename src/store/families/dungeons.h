#pragma once

#include <map>
#include <vector>

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/rules/dungeon_rules.h"
#include "store/loaded.h"

// The dungeons, and the bolt mine. Robots have a dungeon each; the others are in DungeonState by their names.
namespace DataHandler {

// A dungeon's row in the master tables, and the player's state in it.
struct Dungeon {
    Loaded<dDungeonInfo> row;
    Loaded<cPlayerDungeonInfo> play;
};

// A level that the hero has lost, and the hero's power then.
struct LostFight {
    int level = 0;
    BigInt power;
};

struct DungeonState {
    Dungeon gold, reinStone, pet, awakenStone, awaken, relic;
    std::vector<dDungeonInfo> robotRows;
    OrderedMap<int, cPlayerDungeonInfo> robotPlays;  // Keys are types of robots.
    OrderedMap<int, dSysMine> mineLevels;            // Keys are levels.
    OrderedMap<int, cPlayMine> mines;                // Keys are types of mines.
    std::map<eBattleType, LostFight> lost;           // The last one of each battle type. Not saved.
};
extern DungeonState dungeons;

void LoadRobotDungeons(std::vector<dDungeonInfo> rows);
void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& states);
void LoadMineLevels(std::vector<dSysMine> rows);
void LoadPlayMine(const std::vector<cPlayMine>& states);

// Returns the dungeon of a battle type. Returns null for robots' dungeons, and for battles that aren't
// dungeons.
Dungeon* DungeonOf(eBattleType type);
const dDungeonInfo* GetDungeonRow(eBattleType type);
const cPlayerDungeonInfo* GetDungeonPlay(int battleType);
void SetDungeonPlay(eBattleType type, const cPlayerDungeonInfo& state);
void TakeDungeonResult(const nDungeonResultReturn& answer);
DungeonRules::RobotTrial GetNextRobotTrial();
void ResetDungeonDay();
int GetMaxRobotDungeon();  // Returns the type of the robot whose dungeon the player plays next.

const cPlayMine& GetPlayMine();
void SetMine(int type, cPlayMine mine);
const dSysMine& GetMineLevel(int id);

}  // namespace DataHandler
