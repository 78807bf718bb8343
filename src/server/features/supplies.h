#pragma once

#include "data/records/answers/armor.h"
#include "data/records/armor.h"
#include "data/records/shapes.h"
#include "server/call.h"

// Supply crates: collecting and opening them, and the upgrade that brings better armor.
namespace Supplies {

Reply<nSupplyResult> Collect(Call& call, const nIdCnt&);
// An offer stays the same until a piece of it is chosen; only then the crate is used up.
Reply<nSupplyOpenResult> Open(Call& call, const nIdCnt&);
Reply<nSupplySelectResult> Choose(Call& call, const nIdTypeLock& request);

Reply<nSupplyResult> Upgrade(Call& call, const nIdCnt&);
Reply<nSupplyResult> Shorten(Call& call, const nIdCnt&);
Reply<nSupplyResult> Complete(Call& call, const nIdCnt&);

}  // namespace Supplies
