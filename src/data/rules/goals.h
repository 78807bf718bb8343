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

// Checks the goals of quests, missions, icons and titles. These goals depend only on records that device and
// server both have, so both sides get the same result. Goals that only the device can check are in the
// store's condition_rules.h.
namespace Goals {

// The records of a player that goals depend on. They must live longer than this struct.
struct Records {
    const cPlayData& user;
    const cTotalRecord& total;
    const cDailyRecord& today;
    const cSupplyData& supply;
    const cArcadePlay& arcade;
    const cPlayerDungeonInfo &gold, &reinStone, &awakenStone, &pet, &relic;
    std::array<int, 7> goldLevels{};  // Levels bought with gold. The index is an eGoldEnhanceType.

    static Records Of(const nPlayData& play);  // No record may be missing.
};

// When a value meets a goal.
enum class Meets {
    Never,   // Nothing that the game counts meets it.
    Count,   // The value is at least the goal's number. Texts show both, as "3/10".
    Reach,   // The same, but texts show only whether it is met.
    YesOrNo  // The value is 1 if the goal is met.
};

// Which goals can be met several times: none, those of repeat quests, or all but daily ones.
enum class Repeats { No, Quests, Always };

// How a kind of condition is counted.
struct CountingRule {
    Meets meets = Meets::Count;
    Repeats repeats = Repeats::No;

    bool IsRepeatable(const nAchievement& goal) const;
};

const CountingRule* FindCountingRule(eCondition kind);  // Null if `Records` doesn't contain what it counts.
// Returns the player's value for the goal, such as his level or his kills, or -1 if `Records` doesn't contain
// it. Claims of a repeatable goal don't lower the value.
int64_t ValueOf(const nAchievement& goal, const Records& records);

// Returns how often the value meets the goal. Only repeatable goals can be met more than once.
int TimesMet(const CountingRule& rule, const nAchievement& goal, int64_t value);

// Takes the value from the records. `claims` is how often a repeat quest was claimed. The result doesn't
// include these times.
int TimesMet(const nAchievement& goal, const Records& records, int claims = 0);

constexpr int Claimed = 2;  // The value of `cond` in a quest's state after its reward was claimed.
int CountClaimed(const std::vector<cQuestDaily>& quests);

int CurrentMission(const cTotalRecord& record);  // The id of the guide's mission.

}  // namespace Goals
