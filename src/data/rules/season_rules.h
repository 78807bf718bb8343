#pragma once

#include <vector>

#include "data/records/ranking.h"

// The weekly seasons of the arcade and of the guilds' raids.
namespace SeasonRules {

// The reward of the last season, as `seasonRewardState` tells it.
enum RewardState { NoReward, Waits, Taken };

// Whether this week's season takes no more results. A fight that began in time may end some minutes late.
bool IsOver(DateTime now);

// The band that decides what a rank earns: the first one that reaches down to it. Null without a rank.
const dRankRew* BandOf(const std::vector<dRankRew>& bands, int rank, int count);

}  // namespace SeasonRules
