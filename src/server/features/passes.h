#pragma once

#include "data/records/answers/passes.h"
#include "data/records/passes.h"
#include "server/call.h"

// Grants the rewards of passes. The progress of most passes comes with the device's saves; the server stores
// what was claimed.
namespace Passes {

// Deletes the states of passes that are no longer in the tables, such as an earlier month's.
void DeleteOld(nPlayData& play, const MasterTables& tables);

// Returns the unclaimed rewards of the passes in `tables` that have ended, and marks them as claimed.
std::vector<nGoods> CollectUnclaimed(nPlayData& play, const MasterTables& tables, DateTime now);

// Returns the passes' progress from a save, without impossible values.
Rows<sPassPlay> Sanitize(const Rows<sPassPlay>& sent, const MasterTables& tables);

Reply<nPassRewardReturn> Claim(Call& call, const nIdLvInfo& request);

}  // namespace Passes
