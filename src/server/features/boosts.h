#pragma once

#include "data/records/ad_buffs.h"
#include "server/call.h"

// The boosts that advertisements give. Their time and experience are the device's.
namespace Boosts {

Reply<nAdBuffReturn> Raise(Call& call, const nAdBuffReturn& request);  // one of them, by one level

}  // namespace Boosts
