#pragma once

#include "data/rules/goals.h"

// Rules for all kinds of conditions. Conditions that the server can check, too, have their rules in
// data/rules/goals.h; the others are here.
namespace DataHandler {

// Returns how a kind of condition is counted. Returns null for kinds without a rule, such as those that only
// ask whether a screen was opened.
const Goals::CountingRule* FindCountingRule(eCondition kind);

// Returns the total that counts towards a goal, including what a repeat quest has already rewarded.
int64_t GetTotalAchievementValue(const nAchievement& goal);

}  // namespace DataHandler
