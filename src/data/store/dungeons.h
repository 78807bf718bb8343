#pragma once

#include <vector>

#include "data/records/battle_type.h"
#include "data/records/dungeons.h"
#include "data/store/held.h"

// The resource dungeons, the robots' dungeon and the bolt mine.
namespace DataHandler {

// A dungeon that a battle type stands for, with the player's progress in it.
struct Dungeon {
    Held<dDungeonInfo> sys;
    Held<cPlayerDungeonInfo> play;
};

struct DungeonState {
    Dungeon gold, reinStone, pet, awakenStone, awaken, relic;
    std::vector<dDungeonInfo> sysDgGuardian;
    OrderedMap<int, cPlayerDungeonInfo> PlayDungeonRobot;  // by robot type
    OrderedMap<int, dSysMine> sysMine;                     // by level
    OrderedMap<int, cPlayMine> playMine;                   // by type
};
extern DungeonState dungeons;

inline auto& sysDgGold = dungeons.gold.sys;
inline auto& sysDgReinStone = dungeons.reinStone.sys;
inline auto& sysDgPet = dungeons.pet.sys;
inline auto& sysDgAwakenStone = dungeons.awakenStone.sys;
inline auto& sysDgAwaken = dungeons.awaken.sys;
inline auto& sysDgRelic = dungeons.relic.sys;
inline auto& sysDgGuardian = dungeons.sysDgGuardian;
inline auto& PlayDungeonGold = dungeons.gold.play;
inline auto& PlayDungeonReinStone = dungeons.reinStone.play;
inline auto& PlayDungeonPet = dungeons.pet.play;
inline auto& PlayDungeonAwakenStone = dungeons.awakenStone.play;
inline auto& PlayDungeonAwaken = dungeons.awaken.play;
inline auto& PlayDungeonRelic = dungeons.relic.play;
inline auto& PlayDungeonRobot = dungeons.PlayDungeonRobot;

#define DUNGEON(Name, dungeon)                                         \
    inline void LoadDungeonInfo##Name(dDungeonInfo data) {             \
        dungeons.dungeon.sys = std::move(data);                        \
    }                                                                  \
    inline void LoadPlayerDungeonInfo##Name(cPlayerDungeonInfo data) { \
        dungeons.dungeon.play = data;                                  \
    }
DUNGEON(Gold, gold)
DUNGEON(ReinStone, reinStone)
DUNGEON(Pet, pet)
DUNGEON(AwakenStone, awakenStone)
DUNGEON(Awaken, awaken)
DUNGEON(Relic, relic)
#undef DUNGEON
void LoadDungeonInfoGuardian(std::vector<dDungeonInfo> data);
void LoadPlayRobotDungeon(const std::vector<cPlayerDungeonInfo>& data);
void LoadSysMine(std::vector<dSysMine> data);
void LoadPlayMine(const std::vector<cPlayMine>& data);

// The dungeon of a battle type; null for other battles and for the robots', which have one a robot.
Dungeon* DungeonOf(eBattleType type);
const dDungeonInfo* GetDungeonTypeInfo(eBattleType type);
const std::vector<dDungeonInfo>& GetSysDungeonGuardians();
const cPlayerDungeonInfo& GetPlayerDungeonInfo(int itype);  // of a robot
const cPlayerDungeonInfo* GetPlayerDungeonInfoKind(int kind);
int GetDungeonTicketCount(int type);
int GetDungeonClearLevel(int i);
int GetMaxRobotDungeon();

const cPlayMine& GetPlayMine();
void SetMine(int type, cPlayMine mine);
const OrderedMap<int, dSysMine>& GetSysMines();
const dSysMine& GetSysMine(int id);

}  // namespace DataHandler
