#pragma once

#include <array>
#include <vector>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "store/loaded.h"

// Checks the conditions of quests, missions, icons and titles, and counts what the player does.
namespace DataHandler {

struct ConditionState {
    Loaded<cTotalRecord> total;
    Loaded<cDailyRecord> daily;
    // The conditions of icons and titles that aren't met yet, by topic. The index is an eContent - 1. No
    // screen shows them today.
    std::array<std::vector<nAchievement>, 5> pending;
    bool autoSkills = false;  // The hero uses skills automatically. Set by the battle.
};
extern ConditionState conditions;

inline auto& PlayerTotalRecord = conditions.total;
inline auto& PlayerDailyRecord = conditions.daily;

// Returns the player's value that is compared with the goal's number, or -1 if the game doesn't count it.
// What a repeat quest has already rewarded is subtracted.
int GetAchievementValue(const nAchievement& goal);
// Returns how many times a goal is met, or 0 if it isn't. Only repeatable goals can be met several times.
// `eventDay` only matters for event quests whose goal is to finish all other quests of that day.
int GetTimesMet(const nAchievement& goal, int eventDay = 0);
// Returns whether texts show a condition only as met or not met, without its value.
bool IsYesNo(eCondition condition);
void AddRecord(eCondition condition, int count);  // Counts something that the player did, for goals.
// Removes the pending conditions of a topic (eContent) that are met. Titles stay earned from then on, even if
// their goal was met for a moment only. Screens call this when they close, for what the player may have
// achieved there.
void CheckAchievement(int content);
void CheckAllAchievements();

}  // namespace DataHandler
