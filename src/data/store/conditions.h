#pragma once

#include <array>
#include <vector>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "data/store/loaded.h"

// What quests, missions, passes, icons and titles ask for: how far the player is, whether it is met, and the
// counters that grow while playing.
namespace DataHandler {

struct ConditionState {
    Loaded<cTotalRecord> total;
    Loaded<cDailyRecord> daily;
    std::array<std::vector<nAchievement>, 5> pending;  // of icons and titles, by eContent from Battle on
    bool autoSkills = false;                           // told by the battle
};
extern ConditionState conditions;

inline auto& PlayerTotalRecord = conditions.total;
inline auto& PlayerDailyRecord = conditions.daily;

int GetAchievementValue(const nAchievement& goal);
int MeetsAchievement(const nAchievement& goal, int clearAllDay = 0);  // 0: not met; else how often
int GetAchievementValueWithDay(const nAchievement& goal, int day);
bool IsYesNo(eCondition condition);  // it is done or not, there is nothing to count
void AddRecord(eCondition condition, int count);
void CheckAchievement(int content);  // an eContent
void CheckAllAchievements();

}  // namespace DataHandler
