#pragma once

#include <vector>

#include "engine/base/date_time.h"

// The weekly seasons of the arcade and of the guilds' raids.
namespace SeasonRules {

// The reward of the last season, as `seasonRewardState` tells it.
enum RewardState { NoReward, Waits, Taken };

// Results count for this long after the season's end, for fights that began before it.
inline constexpr double MinutesOfCounting = 3;

bool IsOver(DateTime now);  // this week's season takes no more results

// Returns the hundredth of `count` ranks to which a rank belongs, from 1.
int Percentile(int rank, int count);

// The band that decides what a rank earns, of players or of guilds: the first one that holds it. Null without
// a rank.
template <class Band>
const Band* BandOf(const std::vector<Band>& bands, int rank, int count) {
    if (rank < 1) return nullptr;
    for (const Band& band : bands) {
        const int place = band.isPercent ? Percentile(rank, count) : rank;
        if (band.minRank <= place && place <= band.maxRank) return &band;
    }
    return nullptr;
}

}  // namespace SeasonRules
