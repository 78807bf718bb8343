#pragma once

#include <vector>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "store/loaded.h"

// Daily, repeat and event quests, and the guide's missions.
namespace DataHandler {

struct QuestState {
    OrderedMap<int, dQuest> daily;
    OrderedMap<int, dQuest> repeat;
    OrderedMap<int, dQuest> event;
    OrderedMap<int, dMission> missions;
    std::vector<cQuestDaily> dailyPlays;  // quest n is entry n - 1
    std::vector<cQuestRepeat> repeatPlays;
    OrderedMap<int, cQuestEvent> eventPlays;
    Loaded<cQuestAttend> eventAttendance;
};
extern QuestState quests;

void LoadDailyQuest(std::vector<dQuest> rows);
void LoadRepeatQuest(std::vector<dQuest> rows);
void LoadQuestMission(std::vector<dMission> rows);
void LoadEventQuests(std::vector<dQuest> rows);
void LoadDailyQuestPlay(std::vector<cQuestDaily> rows);
void LoadRepeatQuestPlay(std::vector<cQuestRepeat> rows);
void LoadEventQuestPlay(const std::vector<cQuestEvent>& rows);
void LoadEventQuestAttendance(cQuestAttend rows);

const dQuest& GetDailyQuest(int id);
const dQuest& GetRepeatQuest(int id);
const OrderedMap<int, dQuest>& GetDailyQuests();
const OrderedMap<int, dQuest>& GetRepeatQuests();
const cQuestDaily& GetDailyQuestPlay(int id);
const cQuestRepeat& GetRepeatQuestPlay(int id);
void SetDailyQuestPlay(cQuestDaily data);
void SetRepeatQuestPlay(cQuestRepeat data);
void ResetDailyQuest();

const cQuestEvent& GetEventQuestPlay(int sid);
void SetEventQuestPlay(cQuestEvent eventQuest);
const dQuest* GetEventQuest(int key);
const dQuest& GetEventQuestOfWholeDay(int day);
int CountEventQuestsDone(int day);

// How often it can be claimed now: a daily quest once a day.
int GetDailyClaims(int id);
int GetRepeatClaims(int id);

const dMission* GetQuestMission(int key);
const dMission* GetCurrentMission();  // of the guide; null once all are done
// Returns whether the current mission is met, and remembers it: what was met once stays so.
bool CheckMission();
void TakeNextMission(const cTotalRecord& answer);  // the current one was claimed: the next begins to count

}  // namespace DataHandler
