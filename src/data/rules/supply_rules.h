#pragma once

#include <vector>

#include "data/records/supply.h"

struct dConst;

// The rules for supply crates, which client and server share.
namespace SupplyRules {

constexpr int PiecesPerCrate = 3;  // The player chooses one of these pieces.

int WaitingCrates(const cSupplyData& supply, const dConst& rules, DateTime now);
// Returns 0 while the largest possible number of crates is waiting.
int SecondsToNextCrate(const cSupplyData& supply, const dConst& rules, DateTime now);

// Returns null at the highest level.
const dSupply* NextLevel(const cSupplyData& supply, const std::vector<dSupply>& levels);
bool IsUpgrading(const cSupplyData& supply);
// Returns the price in gems to finish the upgrade at once. It grows with the remaining minutes, rounded up.
int FinishPrice(const cSupplyData& supply, const dConst& rules, DateTime now);
bool FinishIfDue(cSupplyData& supply, DateTime now);  // Returns true if the upgrade was finished.

}  // namespace SupplyRules
