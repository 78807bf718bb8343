#include "store/families/quests.h"

#include "data/rules/goals.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// Returns one state for each quest, in the quests' order, even if the answer has left some out.
template <class Play>
std::vector<Play> ByQuest(const OrderedMap<int, dQuest>& quests, const std::vector<Play>& rows) {
    std::vector<Play> states(size_t(quests.Size()));
    for (size_t i = 0; i < states.size(); i++) states[i].sid = int(i) + 1;
    for (auto& data : rows)
        if (data.sid >= 1 && data.sid <= quests.Size()) states[data.sid - 1] = data;
    return states;
}

template <class Play>
void Put(std::vector<Play>& states, const Play& data) {
    if (RowAt(states, data.sid - 1)) states[data.sid - 1] = data;
}

// Writes the number of claimed quests into today's record.
void CountTaken() {
    PlayerDailyRecord->clearDailyQuest = Goals::CountTaken(quests.dailyPlays);
}

// Resets the counters, because a mission counts from its beginning.
void BeginMission() {
    PlayerTotalRecord->missionRecord = {};
    PlayerTotalRecord->missionProgress = 0;  // the step that was met and waits to be claimed
    NoteCount();
}

}  // namespace

void LoadDailyQuest(std::vector<dQuest> rows) {
    ReplaceRows(quests.daily, rows);
}

void LoadRepeatQuest(std::vector<dQuest> rows) {
    ReplaceRows(quests.repeat, rows);
}

void LoadQuestMission(std::vector<dMission> rows) {
    ReplaceRowsByPlace(quests.missions, rows);
}

void LoadEventQuestPlay(const std::vector<cQuestEvent>& rows) {
    for (auto& quest : rows) quests.eventPlays.Set(quest.sid, quest);
}

void LoadEventQuests(std::vector<dQuest> rows) {
    ReplaceRows(quests.event, rows);
}

void LoadDailyQuestPlay(std::vector<cQuestDaily> rows) {
    quests.dailyPlays = ByQuest(quests.daily, rows);
    CountTaken();
}

void LoadRepeatQuestPlay(std::vector<cQuestRepeat> rows) {
    quests.repeatPlays = ByQuest(quests.repeat, rows);
}

void LoadEventQuestAttendance(cQuestAttend rows) {
    quests.eventAttendance = rows;
}

const dQuest& GetDailyQuest(int id) {
    return RowOf(quests.daily, id, "daily quest");
}

const dQuest& GetRepeatQuest(int id) {
    return RowOf(quests.repeat, id, "repeat quest");
}

const OrderedMap<int, dQuest>& GetDailyQuests() {
    return quests.daily;
}

const OrderedMap<int, dQuest>& GetRepeatQuests() {
    return quests.repeat;
}

const cQuestDaily& GetDailyQuestPlay(int id) {
    return RowOf(quests.dailyPlays, id - 1, "state of daily quest");
}

const cQuestRepeat& GetRepeatQuestPlay(int id) {
    return RowOf(quests.repeatPlays, id - 1, "state of repeat quest");
}

void SetDailyQuestPlay(cQuestDaily data) {
    Put(quests.dailyPlays, data);
    CountTaken();
}

void SetRepeatQuestPlay(cQuestRepeat data) {
    Put(quests.repeatPlays, data);
}

void ResetDailyQuest() {
    for (auto& state : quests.dailyPlays) state.cond = state.limitCnt = 0;
}

const cQuestEvent& GetEventQuestPlay(int sid) {
    return RowOf(quests.eventPlays, sid, "state of event quest");
}

void SetEventQuestPlay(cQuestEvent eventQuest) {
    quests.eventPlays.Set(eventQuest.sid, eventQuest);
}

const dQuest* GetEventQuest(int key) {
    return quests.event.Find(key);
}

const dQuest& GetEventQuestOfWholeDay(int day) {
    for (int id = 1; id <= quests.event.Size(); id++)
        if (const dQuest* quest = GetEventQuest(id); quest && quest->day == day) return *quest;
    return RowOf(quests.event, 1, "event quest");
}

int CountEventQuestsDone(int day) {
    int count = 0;
    for (auto& [id, quest] : quests.event) {
        const cQuestEvent* state = quests.eventPlays.Find(id);
        count += quest.day == day && state && state->cond > 0;
    }
    return count;
}

int GetDailyClaims(int id) {
    const nAchievement goal(GetDailyQuest(id), eContentType::DailyQuest);
    return GetDailyQuestPlay(id).cond != Goals::Taken && MeetsAchievement(goal) > 0;
}

int GetRepeatClaims(int id) {
    return MeetsAchievement(nAchievement(GetRepeatQuest(id), eContentType::RepeatQuest));
}

const dMission* GetCurrentMission() {
    return GetQuestMission(Goals::CurrentMission(*PlayerTotalRecord));
}

bool CheckMission() {
    const dMission* mission = GetCurrentMission();
    if (!mission) return false;
    // The server counts most goals itself, and refuses a claim that it doesn't see met.
    const bool lasts = !Goals::FormOf(mission->condType);
    int& met = PlayerTotalRecord->missionProgress;
    if (met != 0 && met == mission->step && lasts) return true;
    if (met != 0 && met != mission->step)
        BeginMission();  // the game ended between that one's claim and the answer
    if (MeetsAchievement(nAchievement(*mission)) <= 0) return false;
    if (met != mission->step) {
        met = mission->step;
        NoteCount();
    }
    return true;
}

void TakeNextMission(const cTotalRecord& answer) {
    PlayerTotalRecord->missionLv = answer.missionLv;
    BeginMission();
}

const dMission* GetQuestMission(int key) {
    return quests.missions.Find(key);
}

}  // namespace DataHandler
