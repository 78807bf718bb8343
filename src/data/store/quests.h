/*
 * Declares the quest store and the functions that fill, read and change it. Names with sys hold
 * rows of the game's tables, names with play the player's progress in them. Getters that return a
 * reference expect an id that exists, while those that return a pointer give null for an unknown
 * one, which the caller has to check.
 */
#pragma once

#include <vector>

#include "data/records/quests.h"
#include "data/store/held.h"

// Daily, repeat and event quests, and the guide's missions.
namespace DataHandler {

struct QuestState {
    OrderedMap<int, dQuest> sysQuestDaily;
    OrderedMap<int, dQuest> sysQuestRepeat;
    OrderedMap<int, dQuest> sysQuestEvent;
    OrderedMap<int, dMission> sysQuestMission;
    // Filled from the size of sysQuestDaily, so it fits the rows that were loaded at that moment.
    std::vector<cQuestDaily> playQuestDaily;  // quest n is entry n - 1
    std::vector<cQuestRepeat> playQuestRepeat;
    // By sid, and only for quests whose state was loaded or set, unlike the two vectors above.
    OrderedMap<int, cQuestEvent> playQuestEvent;
    // In a Held, which the getter hands out as it is, so callers deal with the holder and not with
    // a plain record.
    Held<cQuestAttend> playQuestEventAttend;
};
extern QuestState quests;

void LoadDailyQuest(std::vector<dQuest> rows);
void LoadRepeatQuest(std::vector<dQuest> rows);
void LoadQuestMission(std::vector<dMission> rows);
void LoadSysEventQuest(std::vector<dQuest> datas);
void LoadDailyQuestPlay(std::vector<cQuestDaily> datas);
void LoadRepeatQuestPlay(std::vector<cQuestRepeat> datas);
void LoadPlayEventQuestPlay(const std::vector<cQuestEvent>& datas);
void LoadPlayEventQuestAttendPlay(cQuestAttend datas);

const dQuest& GetDailyQuest(int id);
const dQuest& GetRepeatQuest(int id);
const OrderedMap<int, dQuest>& GetDailyQuests();
const OrderedMap<int, dQuest>& GetRepeatQuests();
const cQuestDaily& GetDailyQuestPlay(int id);
const cQuestRepeat& GetRepeatQuestPlay(int id);
void SetDailyQuestAllPlay(std::vector<cQuestDaily> datas);
void SetRepeatQuestAllPlay(std::vector<cQuestRepeat> datas);
void SetDailyQuestPlay(cQuestDaily data);
void SetRepeatQuestPlay(cQuestRepeat data);
void ResetDailyQuest();

const OrderedMap<int, cQuestEvent>& GetPlayEventQuestPlay();
const cQuestEvent& GetPlayEventQuestPlay(int sid);
void SetPlayEventQuestPlay(cQuestEvent eventQuest);
const Held<cQuestAttend>& GetPlayEventQuestAttendPlay();
const OrderedMap<int, dQuest>& GetSysEventQuest();
const dQuest* GetSysEventQuest(int key);
// Despite its name it looks at no progress: it picks a row by its day alone.
const dQuest& GetSysEventGetCompleteAllQuest(int day);
// Counts event quests of the day whose state has a cond above 0.
int GetPlayEventQuestDayClearCount(int day);

std::vector<dMission> GetAllQuestMission();
const dMission* GetQuestMission(int key);
const OrderedMap<int, dMission>& GetQuestMissions();

}  // namespace DataHandler
