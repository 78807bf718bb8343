#pragma once

#include "data/records/answers/armor.h"
#include "data/records/armor.h"
#include "data/records/common_records.h"
#include "server/call.h"

// Collects and opens supply crates, and upgrades the supply, so that crates contain better armor.
namespace Supplies {

Reply<nSupplyResult> Collect(Call& call, const nIdCnt&);
// Returns the pieces from which the player can choose one. They stay the same until he has chosen; only then
// is the crate used up.
Reply<nSupplyOpenResult> Open(Call& call, const nIdCnt&);
Reply<nSupplySelectResult> Choose(Call& call, const nIdTypeLock& request);

// An upgrade takes a while. Advertisements shorten it, and gems complete it at once.
Reply<nSupplyResult> Upgrade(Call& call, const nIdCnt&);
Reply<nSupplyResult> Shorten(Call& call, const nIdCnt&);
Reply<nSupplyResult> Complete(Call& call, const nIdCnt&);

}  // namespace Supplies
