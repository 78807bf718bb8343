#pragma once

#include <vector>

#include "data/records/supply.h"

struct dConst;

// What client and server both have to know of supply crates: their timers and prices.
namespace SupplyRules {

constexpr int Offered = 3;  // pieces in a crate, of which one is taken

int Waiting(const cSupplyData& supply, const dConst& rules, DateTime now);        // crates to be collected
int SecondsToNext(const cSupplyData& supply, const dConst& rules, DateTime now);  // 0 while no more can wait

const dSupply* NextLevel(const cSupplyData& supply, const std::vector<dSupply>& levels);  // null at the best
bool IsUpgrading(const cSupplyData& supply);
int FinishPrice(const cSupplyData& supply, const dConst& rules, DateTime now);  // gems, by minutes begun
bool FinishIfDue(cSupplyData& supply, DateTime now);                            // true where the level rose

}  // namespace SupplyRules
