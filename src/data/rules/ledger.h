#pragma once

#include <vector>

#include "data/records/ledger.h"

// Records how much the server grants and takes of the goods that the device owns. The device catches up with
// the ledger later.
namespace Ledger {

// Adds the count to the sums of the ledger if the device owns these goods. A negative count takes goods away.
void AddChange(cLedger& ledger, int type, int id, const BigInt& count);
// Raises the sums to those of the later ledger, and returns the differences as goods to apply. Negative
// counts take goods away.
std::vector<nGoods> CatchUp(cLedger& ledger, const cLedger& later);

// The type of the line that counts resets of the level points. When a device catches up with this line, it
// lowers the stats that level points have raised, and gives the player the points back.
constexpr int PointReset = -1;

}  // namespace Ledger
