#pragma once

#include <vector>

#include "data/records/ledger.h"

namespace Ledger {

// A negative count is taken. Goods that the server owns aren't booked.
void Book(cLedger& ledger, int type, int id, const BigInt& count);
// Takes over what the later one has booked beyond this one, and returns it; what was taken counts negative.
std::vector<nGoods> CatchUp(cLedger& ledger, const cLedger& later);

// Booked like goods at each reset of the level points. A copy that catches up then takes back the points of
// its own lines.
constexpr int PointReset = -1;

}  // namespace Ledger
