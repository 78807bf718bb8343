#pragma once

#include <map>
#include <vector>

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/rules/dungeon_rules.h"
#include "store/loaded.h"

// The resource dungeons, the robots' dungeon and the bolt mine.
namespace DataHandler {

// A dungeon that a battle type stands for, with the player's progress in it.
struct Dungeon {
    Loaded<dDungeonInfo> row;
    Loaded<cPlayerDungeonInfo> play;
};

// A level that the hero has lost, and how strong he was.
struct LostFight {
    int level = 0;
    BigInt power;
};

struct DungeonState {
    Dungeon gold, reinStone, pet, awakenStone, awaken, relic;
    std::vector<dDungeonInfo> robotRows;
    OrderedMap<int, cPlayerDungeonInfo> robotPlays;  // by robot type
    OrderedMap<int, dSysMine> mineLevels;            // by level
    OrderedMap<int, cPlayMine> mines;                // by type
    std::map<eBattleType, LostFight> lost;           // the last one of each battle since the game was started
};
extern DungeonState dungeons;

void LoadRobotDungeons(std::vector<dDungeonInfo> data);
void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& data);
void LoadMineLevels(std::vector<dSysMine> data);
void LoadPlayMine(const std::vector<cPlayMine>& data);

// The dungeon of a battle type; null for other battles and for the robots', which have one a robot.
Dungeon* DungeonOf(eBattleType type);
const dDungeonInfo* GetDungeonRow(eBattleType type);
const cPlayerDungeonInfo* GetDungeonPlay(int kind);
void SetDungeonPlay(eBattleType type, const cPlayerDungeonInfo& play);  // as an answer tells it
void TakeDungeonResult(const nDungeonResultReturn& answer);             // its goods and all of its records
DungeonRules::RobotTrial GetNextRobotTrial();
void ResetDungeonDay();
int GetMaxRobotDungeon();

const cPlayMine& GetPlayMine();
void SetMine(int type, cPlayMine mine);
const dSysMine& GetMineLevel(int id);

}  // namespace DataHandler
