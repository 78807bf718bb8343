#include "store/families/quests.h"

#include "data/rules/goals.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// Returns one state for each quest, in the order of their ids, even if the answer lacks some.
template <class Play>
std::vector<Play> ByQuest(const OrderedMap<int, dQuest>& quests, const std::vector<Play>& received) {
    std::vector<Play> states(size_t(quests.Size()));
    for (size_t i = 0; i < states.size(); i++) states[i].sid = int(i) + 1;
    for (auto& state : received)
        if (state.sid >= 1 && state.sid <= quests.Size()) states[state.sid - 1] = state;
    return states;
}

template <class Play>
void Put(std::vector<Play>& states, const Play& state) {
    if (RowAt(states, state.sid - 1)) states[state.sid - 1] = state;
}

// Stores the number of claimed quests in today's record.
void CountTaken() {
    PlayerDailyRecord->clearDailyQuest = Goals::CountTaken(quests.dailyPlays);
}

// Resets the counters of missions, because each mission counts from its start.
void BeginMission() {
    PlayerTotalRecord->missionRecord = {};
    PlayerTotalRecord->missionProgress = 0;  // The step of the mission that was met but not claimed.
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

void LoadEventQuestPlay(const std::vector<cQuestEvent>& states) {
    for (auto& state : states) quests.eventPlays.Set(state.sid, state);
}

void LoadEventQuests(std::vector<dQuest> rows) {
    ReplaceRows(quests.event, rows);
}

void LoadDailyQuestPlay(std::vector<cQuestDaily> states) {
    quests.dailyPlays = ByQuest(quests.daily, states);
    CountTaken();
}

void LoadRepeatQuestPlay(std::vector<cQuestRepeat> states) {
    quests.repeatPlays = ByQuest(quests.repeat, states);
}

void LoadEventQuestAttendance(cQuestAttend attendance) {
    quests.eventAttendance = attendance;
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

void SetDailyQuestPlay(cQuestDaily state) {
    Put(quests.dailyPlays, state);
    CountTaken();
}

void SetRepeatQuestPlay(cQuestRepeat state) {
    Put(quests.repeatPlays, state);
}

void ResetDailyQuest() {
    for (auto& state : quests.dailyPlays) state.cond = state.limitCnt = 0;
}

const cQuestEvent& GetEventQuestPlay(int id) {
    return RowOf(quests.eventPlays, id, "state of event quest");
}

void SetEventQuestPlay(cQuestEvent state) {
    quests.eventPlays.Set(state.sid, state);
}

const dQuest* GetEventQuest(int id) {
    return quests.event.Find(id);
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
    // Most goals are also counted by the server, which refuses to reward them if they aren't met there. So
    // only the other goals stay met.
    const bool staysMet = !Goals::FormOf(mission->condType);
    int& metStep = PlayerTotalRecord->missionProgress;
    if (metStep != 0 && metStep == mission->step && staysMet) return true;
    // The game was closed after an earlier mission was claimed, but before the answer arrived.
    if (metStep != 0 && metStep != mission->step) BeginMission();
    if (MeetsAchievement(nAchievement(*mission)) <= 0) return false;
    if (metStep != mission->step) {
        metStep = mission->step;
        NoteCount();
    }
    return true;
}

void TakeNextMission(const cTotalRecord& answer) {
    PlayerTotalRecord->missionLv = answer.missionLv;
    BeginMission();
}

const dMission* GetQuestMission(int number) {
    return quests.missions.Find(number);
}

}  // namespace DataHandler
