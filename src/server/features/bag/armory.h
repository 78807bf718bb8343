#pragma once

#include "data/records/answers/armor.h"
#include "data/records/armor.h"
#include "data/records/common_records.h"
#include "server/call.h"

// Locks armor, and dismantles it into blueprints.
namespace Armory {

Reply<nIdCnt> Lock(Call& call, const nIdTypeLock& request);
Reply<nSupplyResult> Dismantle(Call& call, const nIdTypeLock& request);
Reply<nSupplyDissolveResult> DismantleAll(Call& call, const nSupplyDissolveRequest& request);

}  // namespace Armory
