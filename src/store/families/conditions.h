#pragma once

#include <array>
#include <vector>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "store/loaded.h"

// Tells how far the player is with what quests, missions, passes, icons and titles ask for, and keeps the
// counters that grow while playing.
namespace DataHandler {

struct ConditionState {
    Loaded<cTotalRecord> total;
    Loaded<cDailyRecord> daily;
    std::array<std::vector<nAchievement>, 5> pending;  // of icons and titles, by eContent from Battle on
    bool autoSkills = false;                           // set by the battle
};
extern ConditionState conditions;

inline auto& PlayerTotalRecord = conditions.total;
inline auto& PlayerDailyRecord = conditions.daily;

int GetAchievementValue(const nAchievement& goal);
int MeetsAchievement(const nAchievement& goal, int clearAllDay = 0);  // how often it is met; 0 if it isn't
bool IsYesNo(eCondition condition);  // whether it is either done or not, with nothing to count
void AddRecord(eCondition condition, int count);
void CheckAchievement(int content);  // an eContent
void CheckAllAchievements();

}  // namespace DataHandler
