#pragma once

#include <vector>

#include "engine/base/date_time.h"

// The weekly seasons of the arcade and of the guilds' raids.
namespace SeasonRules {

// The values of `seasonRewardState`, for the reward of the last season.
enum RewardState { NoReward, Claimable, Claimed };

// Results still count for this time after the season's end, for fights that began before it.
inline constexpr double GracePeriodMinutes = 3;

bool IsOver(DateTime now);  // This week's season accepts no more results.

// Returns a rank as a percentage of `count` ranks, rounded down, but at least 1. Returns 1 if `count` is 0.
int Percentile(int rank, int count);

// Returns the row of the reward table that a rank belongs to. `count` is the number of all ranks. Returns
// null if the rank is 0 or gets no reward.
template <class Band>
const Band* FindRankReward(const std::vector<Band>& bands, int rank, int count) {
    if (rank < 1) return nullptr;
    for (const Band& band : bands) {
        const int value = band.isPercent ? Percentile(rank, count) : rank;
        if (band.minRank <= value && value <= band.maxRank) return &band;
    }
    return nullptr;
}

}  // namespace SeasonRules
