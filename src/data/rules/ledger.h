#pragma once

#include <vector>

#include "data/records/ledger.h"

// Records when the server grants or takes goods that the device owns. The device catches up with it later.
namespace Ledger {

// Adds the count to the sums of the ledger if the device owns these goods. A negative count takes goods away.
void AddChange(cLedger& ledger, int type, int id, const BigInt& count);
// Raises the sums to those of the later ledger, and returns the differences as goods to apply. Negative
// counts take goods away.
std::vector<nGoods> CatchUp(cLedger& ledger, const cLedger& later);

// The type of the line that counts resets of the level points. A device that catches up then resets its own
// points.
constexpr int PointReset = -1;

}  // namespace Ledger
