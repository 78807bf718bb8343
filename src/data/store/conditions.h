#pragma once

#include <array>
#include <vector>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "data/store/held.h"

// What quests, missions, passes, icons and titles ask for: how far the player is, whether it is met, and the
// counters that grow while playing.
namespace DataHandler {

struct ConditionState {
    Held<cTotalRecord> PlayerTotalRecord;
    Held<cDailyRecord> PlayerDailyRecord;
    std::array<std::vector<nAchievement>, 5> pending;  // of icons and titles, by eContent from Battle on
    bool autoSkills = false;                           // told by the battle
};
extern ConditionState conditions;

inline auto& PlayerTotalRecord = conditions.PlayerTotalRecord;
inline auto& PlayerDailyRecord = conditions.PlayerDailyRecord;
inline auto& autoSkills = conditions.autoSkills;

void LoadPlayerTotalRecordPlay(cTotalRecord record, bool bloadLocal);
void LoadPlayerDailyRecord(cDailyRecord record);
void LoadPlayerDailyRecordPlay(cDailyRecord record);

int GetAchievementValue(const nAchievement& achive);
int MeetsAchievement(const nAchievement& achive, int clearAllDay = 0);  // 0: not met; else how often
int GetAchievementValueWithDay(const nAchievement& achive, int day);
bool IsYesNo(eCondition condition);  // it is done or not, there is nothing to count
void AddRecord(eCondition condition, int icount);
void CheckAchievement(int content);  // an eContent
void CheckAllAchievement();
const Held<cTotalRecord>& GetTotalRecord();
const Held<cDailyRecord>& GetDailyRecord();

}  // namespace DataHandler
