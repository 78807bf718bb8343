/*
 * Holds the quest and mission tables with the player's progress, and works out what can be
 * claimed. Daily and repeat states are vectors sized from their tables, so those tables must be
 * loaded before the states. Event states are looked up by id and may be absent. Missions have no
 * states here: their progress is in PlayerTotalRecord, where CheckMission notes a met goal and
 * StartNextMission moves on and clears the counters.
 */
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
std::vector<Play> StatesByQuest(const OrderedMap<int, dQuest>& quests, const std::vector<Play>& received) {
    // The size relies on ids that run from 1 without gaps. For three quests and received ids 2 and
    // 7, the result has ids 1, 2 and 3: the received 2 is used, 7 is dropped, and the others keep
    // their default progress.
    std::vector<Play> states(size_t(quests.Size()));
    for (size_t i = 0; i < states.size(); i++) states[i].sid = int(i) + 1;
    for (auto& state : received)
        if (state.sid >= 1 && state.sid <= quests.Size()) states[state.sid - 1] = state;
    return states;
}

template <class Play>
void SetState(std::vector<Play>& states, const Play& state) {
    // An id without an entry is ignored, so the vector keeps its size.
    if (RowAt(states, state.sid - 1)) states[state.sid - 1] = state;
}

// Stores the number of claimed quests in today's record.
void RecordClaimedQuests() {
    PlayerDailyRecord->clearDailyQuest = Goals::CountClaimed(quests.dailyStates);
}

// Resets the counters of missions, because each mission counts from its start.
void ResetMissionCounters() {
    PlayerTotalRecord->missionRecord = {};
    PlayerTotalRecord->missionProgress = 0;  // The current mission isn't met yet.
    MarkCountersChanged();
}

}  // namespace

void LoadDailyQuestTable(std::vector<dQuest> rows) {
    ReplaceRows(quests.daily, rows);
}

void LoadRepeatQuestTable(std::vector<dQuest> rows) {
    ReplaceRows(quests.repeat, rows);
}

void LoadQuestMissionTable(std::vector<dMission> rows) {
    ReplaceRowsByNumber(quests.missions, rows);
}

void SetEventQuestStates(const std::vector<cQuestEvent>& states) {
    // Merges into the map: a stored state that isn't in the list stays as it was.
    for (auto& state : states) quests.eventStates.Set(state.sid, state);
}

void LoadEventQuestTable(std::vector<dQuest> rows) {
    ReplaceRows(quests.event, rows);
}

void SetDailyQuestStates(std::vector<cQuestDaily> states) {
    quests.dailyStates = StatesByQuest(quests.daily, states);
    RecordClaimedQuests();
}

void SetRepeatQuestStates(std::vector<cQuestRepeat> states) {
    quests.repeatStates = StatesByQuest(quests.repeat, states);
}

void SetEventQuestAttendance(cQuestAttend attendance) {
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

const cQuestDaily& GetDailyQuestState(int id) {
    return RowOf(quests.dailyStates, id - 1, "state of daily quest");
}

const cQuestRepeat& GetRepeatQuestState(int id) {
    return RowOf(quests.repeatStates, id - 1, "state of repeat quest");
}

void SetDailyQuestState(cQuestDaily state) {
    SetState(quests.dailyStates, state);
    RecordClaimedQuests();
}

void SetRepeatQuestState(cQuestRepeat state) {
    SetState(quests.repeatStates, state);
}

void ResetDailyQuest() {
    for (auto& state : quests.dailyStates) state.cond = state.limitCnt = 0;
}

const cQuestEvent& GetEventQuestState(int id) {
    return RowOf(quests.eventStates, id, "state of event quest");
}

void SetEventQuestState(cQuestEvent state) {
    quests.eventStates.Set(state.sid, state);
}

const dQuest* GetEventQuest(int id) {
    return quests.event.Find(id);
}

const dQuest& GetEventDayQuest(int day) {
    // Ids are tried upwards, so the lowest id of the day wins. Quest 1 stands in for a day without
    // quests.
    for (int id = 1; id <= quests.event.Size(); id++)
        if (const dQuest* quest = GetEventQuest(id); quest && quest->day == day) return *quest;
    return RowOf(quests.event, 1, "event quest");
}

int CountClaimedEventQuests(int day) {
    int count = 0;
    for (auto& [id, quest] : quests.event) {
        const cQuestEvent* state = quests.eventStates.Find(id);
        // The comparison adds 1 or 0. A quest without a stored state adds 0.
        count += quest.day == day && state && state->cond > 0;
    }
    return count;
}

int GetAvailableDailyClaims(int id) {
    const nAchievement goal(GetDailyQuest(id), eContentType::DailyQuest);
    // The bool becomes 0 or 1, however often the goal is met. GetAvailableRepeatClaims returns the
    // full number instead.
    return GetDailyQuestState(id).cond != Goals::Claimed && GetTimesMet(goal) > 0;
}

int GetAvailableRepeatClaims(int id) {
    return GetTimesMet(nAchievement(GetRepeatQuest(id), eContentType::RepeatQuest));
}

const dMission* GetCurrentMission() {
    return GetQuestMission(Goals::CurrentMission(*PlayerTotalRecord));
}

bool CheckMission() {
    const dMission* mission = GetCurrentMission();
    if (!mission) return false;
    // Most goals are also counted by the server, which refuses to reward them if they aren't met there. So
    // only the other goals stay met.
    const bool staysMet = !Goals::FindCountingRule(mission->condType);
    // This is a reference into the record, so ResetMissionCounters below also sets it to 0. It
    // holds the step of the mission that was last found to be met, or 0 for none.
    int& metStep = PlayerTotalRecord->missionProgress;
    if (metStep != 0 && metStep == mission->step && staysMet) return true;
    // The game was closed after an earlier mission was claimed, but before the answer arrived.
    if (metStep != 0 && metStep != mission->step) ResetMissionCounters();
    // A goal with a counting rule gets here even if it was met before, so its answer can go back
    // to false. If the stored step was 7 and the current one is 8, step 8 is measured with the
    // counters just cleared.
    if (GetTimesMet(nAchievement(*mission)) <= 0) return false;
    // Further checks of a mission already noted as met don't mark the counters as changed again.
    if (metStep != mission->step) {
        metStep = mission->step;
        MarkCountersChanged();
    }
    return true;
}

void StartNextMission(const cTotalRecord& answer) {
    // Only missionLv is taken from the answer. The counters restart locally.
    PlayerTotalRecord->missionLv = answer.missionLv;
    ResetMissionCounters();
}

const dMission* GetQuestMission(int number) {
    return quests.missions.Find(number);
}

}  // namespace DataHandler
