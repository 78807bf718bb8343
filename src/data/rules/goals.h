#pragma once

#include <array>
#include <cstdint>

#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "data/records/supply.h"

struct cArcadePlay;
struct cPlayData;
struct cPlayerDungeonInfo;
struct nPlayData;

// What quests, missions, passes, icons and titles ask for, as far as it is counted from records that the
// device saves on the server: both sides judge by the same numbers. What only the device knows stands in the
// store's condition_rules.h.
namespace Goals {

// The records of one player that goals are counted from. It looks at them and mustn't outlive them.
struct Records {
    const cPlayData& user;
    const cTotalRecord& total;
    const cDailyRecord& today;
    const cSupplyData& supply;
    const cArcadePlay& arcade;
    const cPlayerDungeonInfo &gold, &reinStone, &awakenStone, &pet, &relic;
    std::array<int, 7> goldLevels{};  // by eGoldEnhanceType

    static Records Of(const nPlayData& play);  // a complete one, as the server keeps it
};

// How the value meets the goal.
enum class Meets {
    Never,   // nothing decides it here
    Count,   // it reaches the goal
    Reach,   // the same, but only whether it did is shown
    YesOrNo  // it is the answer
};

// Repeat quests count from their last claim on.
enum class Repeats { No, Quests, Always };

struct Form {
    Meets meets = Meets::Count;
    Repeats repeats = Repeats::No;

    bool StartsOver(const nAchievement& goal) const;
};

const Form* FormOf(eCondition kind);                                // null where these records don't tell
int64_t ValueOf(const nAchievement& goal, const Records& records);  // in all, whatever was claimed

// How often that value meets the goal. Only goals that start over are met more than once.
int TimesMet(const Form& form, const nAchievement& goal, int64_t value);

// The same from the records. `claims`: how often a repeat quest was claimed.
int TimesMet(const nAchievement& goal, const Records& records, int claims = 0);

constexpr int Taken = 2;  // cQuestDaily::cond once its reward was claimed today
int CountTaken(const std::vector<cQuestDaily>& quests);

int CurrentMission(const cTotalRecord& record);  // of the guide, by its id

}  // namespace Goals
