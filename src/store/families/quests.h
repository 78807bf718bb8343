#pragma once

#include <vector>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "store/loaded.h"

// Daily quests, repeat quests, event quests (those of the growth challenge), and the missions of the guide.
namespace DataHandler {

struct QuestState {
    OrderedMap<int, dQuest> daily;
    OrderedMap<int, dQuest> repeat;
    OrderedMap<int, dQuest> event;
    OrderedMap<int, dMission> missions;
    std::vector<cQuestDaily> dailyStates;    // The index is the quest's id - 1.
    std::vector<cQuestRepeat> repeatStates;  // Has the same indexes.
    OrderedMap<int, cQuestEvent> eventStates;
    Loaded<cQuestAttend> eventAttendance;
};
extern QuestState quests;

void LoadDailyQuestTable(std::vector<dQuest> rows);
void LoadRepeatQuestTable(std::vector<dQuest> rows);
void LoadQuestMissionTable(std::vector<dMission> rows);
void LoadEventQuestTable(std::vector<dQuest> rows);
void SetDailyQuestStates(std::vector<cQuestDaily> states);
void SetRepeatQuestStates(std::vector<cQuestRepeat> states);
void SetEventQuestStates(const std::vector<cQuestEvent>& states);
void SetEventQuestAttendance(cQuestAttend attendance);

const dQuest& GetDailyQuest(int id);
const dQuest& GetRepeatQuest(int id);
const OrderedMap<int, dQuest>& GetDailyQuests();
const OrderedMap<int, dQuest>& GetRepeatQuests();
const cQuestDaily& GetDailyQuestState(int id);
const cQuestRepeat& GetRepeatQuestState(int id);
void SetDailyQuestState(cQuestDaily state);
void SetRepeatQuestState(cQuestRepeat state);
void ResetDailyQuest();

const cQuestEvent& GetEventQuestState(int id);
void SetEventQuestState(cQuestEvent state);
const dQuest* GetEventQuest(int id);
// Returns the first quest of a day. Its goal is to finish the day's other quests.
const dQuest& GetEventDayQuest(int day);
int CountClaimedEventQuests(int day);  // A quest counts as claimed if its `cond` isn't 0.

// Return how many times the quest can be claimed now. A daily quest can be claimed once per day.
int GetAvailableDailyClaims(int id);
int GetAvailableRepeatClaims(int id);

const dMission* GetQuestMission(int number);  // Numbers count from 1.
const dMission* GetCurrentMission();          // Returns null after the last one.
// Returns whether the goal of the current mission is met. A goal that the server doesn't count stays met
// from then on.
bool CheckMission();
// Starts the next mission after the current one was claimed.
void StartNextMission(const cTotalRecord& answer);

}  // namespace DataHandler
