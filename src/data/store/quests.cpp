/*
 * Keeps the quest tables and the player's progress in them, all inside the shared `quests`. Daily
 * and repeat progress lies in vectors with one entry a quest, sized from the loaded rows, so those
 * rows have to be loaded before the progress. Event progress is a map by sid instead, where a
 * quest may have no entry, and the day's cleared count joins that map with the event rows.
 */
#include "data/store/quests.h"

#include "data/store/load_rows.h"
#include "data/store/rows.h"

namespace DataHandler {

namespace {

// One state a quest, at the quest's place, whatever an answer left out.
template <class Play>
std::vector<Play> ByQuest(const OrderedMap<int, dQuest>& quests, const std::vector<Play>& datas) {
    // Every quest has its entry before any data is copied in, so one that `datas` leaves out still
    // has a state with its own sid. With 5 quests there are 5 entries, sid 1 to 5.
    std::vector<Play> states(static_cast<size_t>(quests.Size()));
    for (size_t i = 0; i < states.size(); i++) states[i].sid = static_cast<int>(i) + 1;
    // A sid of 3 lands in entry 2. With 5 quests, a sid of 0 or 6 is dropped; of two records with
    // the same sid the later one stays.
    for (auto& data : datas)
        if (data.sid >= 1 && data.sid <= quests.Size()) states[static_cast<size_t>(data.sid - 1)] = data;
    return states;
}

// Replaces one state in place and doesn't grow the vector: a sid for which RowAt finds no entry is
// ignored, so entry n - 1 stays quest n.
template <class Play>
void Put(std::vector<Play>& states, const Play& data) {
    if (RowAt(states, data.sid - 1)) states[static_cast<size_t>(data.sid - 1)] = data;
}

}  // namespace

void LoadDailyQuest(std::vector<dQuest> rows) {
    ReplaceRows(quests.sysQuestDaily, rows);
}

void LoadRepeatQuest(std::vector<dQuest> rows) {
    ReplaceRows(quests.sysQuestRepeat, rows);
}

void LoadQuestMission(std::vector<dMission> rows) {
    ReplaceRowsByPlace(quests.sysQuestMission, rows);
}

void LoadPlayEventQuestPlay(const std::vector<cQuestEvent>& datas) {
    // Merges into the map rather than refilling it, so event quests that `datas` doesn't mention
    // keep the state they had.
    for (auto& quest : datas) quests.playQuestEvent.Set(quest.sid, quest);
}

void LoadSysEventQuest(std::vector<dQuest> datas) {
    ReplaceRows(quests.sysQuestEvent, datas);
}

void LoadDailyQuestPlay(std::vector<cQuestDaily> datas) {
    // The vector is built anew, so progress that this answer leaves out falls back to a fresh
    // state instead of staying.
    quests.playQuestDaily = ByQuest(quests.sysQuestDaily, datas);
}

void LoadRepeatQuestPlay(std::vector<cQuestRepeat> datas) {
    quests.playQuestRepeat = ByQuest(quests.sysQuestRepeat, datas);
}

void LoadPlayEventQuestAttendPlay(cQuestAttend datas) {
    quests.playQuestEventAttend = datas;
}

const dQuest& GetDailyQuest(int id) {
    return RowOf(quests.sysQuestDaily, id, "daily quest");
}

const dQuest& GetRepeatQuest(int id) {
    return RowOf(quests.sysQuestRepeat, id, "repeat quest");
}

const OrderedMap<int, dQuest>& GetDailyQuests() {
    return quests.sysQuestDaily;
}

const OrderedMap<int, dQuest>& GetRepeatQuests() {
    return quests.sysQuestRepeat;
}

const cQuestDaily& GetDailyQuestPlay(int id) {
    return RowOf(quests.playQuestDaily, id - 1, "state of daily quest");
}

const cQuestRepeat& GetRepeatQuestPlay(int id) {
    return RowOf(quests.playQuestRepeat, id - 1, "state of repeat quest");
}

void SetDailyQuestAllPlay(std::vector<cQuestDaily> datas) {
    LoadDailyQuestPlay(std::move(datas));
}

void SetRepeatQuestAllPlay(std::vector<cQuestRepeat> datas) {
    LoadRepeatQuestPlay(std::move(datas));
}

void SetDailyQuestPlay(cQuestDaily data) {
    Put(quests.playQuestDaily, data);
}

void SetRepeatQuestPlay(cQuestRepeat data) {
    Put(quests.playQuestRepeat, data);
}

void ResetDailyQuest() {
    // Clears just these two counters; the entries themselves, with their sid, stay in place.
    for (auto& state : quests.playQuestDaily) state.cond = state.limitCnt = 0;
}

const OrderedMap<int, cQuestEvent>& GetPlayEventQuestPlay() {
    return quests.playQuestEvent;
}

const cQuestEvent& GetPlayEventQuestPlay(int sid) {
    return RowOf(quests.playQuestEvent, sid, "state of event quest");
}

void SetPlayEventQuestPlay(cQuestEvent eventQuest) {
    quests.playQuestEvent.Set(eventQuest.sid, eventQuest);
}

const Held<cQuestAttend>& GetPlayEventQuestAttendPlay() {
    return quests.playQuestEventAttend;
}

const OrderedMap<int, dQuest>& GetSysEventQuest() {
    return quests.sysQuestEvent;
}

const dQuest* GetSysEventQuest(int key) {
    return quests.sysQuestEvent.Find(key);
}

const dQuest& GetSysEventGetCompleteAllQuest(int day) {
    // Tries the ids from 1 up to the number of rows, so it relies on ids without gaps, and the
    // lowest id of that day wins.
    for (int id = 1; id <= quests.sysQuestEvent.Size(); id++)
        if (const dQuest* quest = GetSysEventQuest(id); quest && quest->day == day) return *quest;
    // No quest has this day, so quest 1 stands in and the caller still gets a reference.
    return RowOf(quests.sysQuestEvent, 1, "event quest");
}

int GetPlayEventQuestDayClearCount(int day) {
    int count = 0;
    for (auto& [id, quest] : quests.sysQuestEvent) {
        const cQuestEvent* state = quests.playQuestEvent.Find(id);
        // Adds 1 when all three conditions hold, else 0. A quest of that day without a state, or
        // with a cond of 0, isn't counted.
        count += quest.day == day && state && state->cond > 0;
    }
    return count;
}

std::vector<dMission> GetAllQuestMission() {
    std::vector<dMission> missions;
    for (auto& [id, mission] : quests.sysQuestMission) missions.push_back(mission);
    return missions;
}

const dMission* GetQuestMission(int key) {
    return quests.sysQuestMission.Find(key);
}

const OrderedMap<int, dMission>& GetQuestMissions() {
    return quests.sysQuestMission;
}

}  // namespace DataHandler
