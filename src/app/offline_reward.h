#pragma once

#include <cstdint>
#include <vector>

#include "data/records/goods.h"

// The reward for the time that the player was away.
namespace OfflineReward {

int64_t SecondsAway();                       // Counts from the last save. Returns 0 if there was none.
std::vector<nGoods> Of(int64_t seconds);     // Returns nothing for a short absence.
std::vector<nGoods> Grant(int64_t seconds);  // Returns the granted goods.
void OfferWholeDay();                        // Offers developers the reward for being away a whole day.

}  // namespace OfflineReward
