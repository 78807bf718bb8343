#pragma once

#include "data/rules/goals.h"

// Finds the rule for each kind of condition. Kinds that the server can check, too, have their rules in
// data/rules/goals.cpp, and the others in condition_rules.cpp.
namespace DataHandler {

// Returns how a kind of condition is counted. Returns null for kinds without a rule, such as those that only
// ask whether a screen was opened.
const Goals::CountingRule* FindCountingRule(eCondition kind);

// Returns the total that counts towards a goal, including what a repeat quest has already rewarded.
int64_t GetTotalAchievementValue(const nAchievement& goal);

}  // namespace DataHandler
