#pragma once

#include "data/records/quests.h"

// What each kind of condition means.
namespace DataHandler {

// How the value meets the goal.
enum class Meets {
    Never,    // nothing decides it here
    Count,    // it reaches the goal
    Reach,    // the same, but only whether it did is shown
    Beyond,   // it is a stage beyond the goal
    YesOrNo,  // it is the answer
};

// Repeat quests count from their last claim on.
enum class Repeats { No, Quests, Always };

struct ConditionRule {
    eCondition kind;
    int (*value)(const nAchievement& goal);
    Meets meets = Meets::Count;
    Repeats repeats = Repeats::No;
};

// Null for openings, and for what is no condition of its own.
const ConditionRule* RuleOf(eCondition kind);

}  // namespace DataHandler
