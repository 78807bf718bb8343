#pragma once

#include <cstdint>
#include <vector>

#include "data/records/goods.h"

// What the hero earned while the player was away.
namespace OfflineReward {

inline int64_t secondsAway = 0;  // from the loading of the player's data until they are rewarded

std::vector<nGoods> Of(int64_t seconds);   // nothing for a short absence
std::vector<nGoods> Pay(int64_t seconds);  // and answers what it was
void OfferMost();                          // asks a developer whether to grant that of a whole day

}  // namespace OfflineReward
