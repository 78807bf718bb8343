#pragma once

#include "data/records/answers/armor.h"
#include "data/records/armor.h"
#include "data/records/common_records.h"
#include "server/call.h"

// Dismantles armor into blueprints, and locks or unlocks it. Locked armor can't be dismantled.
namespace Armory {

Reply<nIdCnt> Lock(Call& call, const nIdTypeLock& request);
Reply<nSupplyResult> Dismantle(Call& call, const nIdTypeLock& request);
Reply<nSupplyDissolveResult> DismantleAll(Call& call, const nSupplyDissolveRequest& request);

}  // namespace Armory
