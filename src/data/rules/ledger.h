#pragma once

#include <vector>

#include "data/records/ledger.h"

// Records when the server grants or takes goods that the device owns. The device catches up with it later.
namespace Ledger {

// Adds an entry if the device owns these goods. A negative count takes goods away.
void AddChange(cLedger& ledger, int type, int id, const BigInt& count);
// Adds the entries that only the later ledger has, and returns them as goods to apply. Negative counts take
// goods away.
std::vector<nGoods> CatchUp(cLedger& ledger, const cLedger& later);

// The type of an entry for a reset of the level points. A device that catches up then resets its own points.
constexpr int PointReset = -1;

}  // namespace Ledger
