#pragma once

#include "data/records/ad_buffs.h"
#include "server/call.h"

// The boosts that advertisements give. The device keeps their time and experience.
namespace Boosts {

Reply<nAdBuffReturn> Raise(Call& call, const nAdBuffReturn& request);  // Raises one boost by one level.

}  // namespace Boosts
