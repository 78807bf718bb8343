#pragma once

#include "data/rules/goals.h"

// What each kind of condition means. Most are counted by rules/goals.h; here stands what only the device
// knows.
namespace DataHandler {

// How a kind is met. Null for openings, and for what is no condition of its own.
const Goals::Form* FormOf(eCondition kind);

int64_t ReachedOf(const nAchievement& goal);  // in all, whatever was claimed

}  // namespace DataHandler
