#pragma once

#include "data/records/answers/passes.h"
#include "data/records/passes.h"
#include "server/call.h"

// Passes: what counts comes with the saves, and what is claimed stays here.
namespace Passes {

// Forgets those that the tables no longer have, such as an earlier month's.
void ForgetOld(nPlayData& play, const MasterTables& tables);

// What the passes of those tables that have ended still owe.
std::vector<nGoods> TakeUnclaimed(nPlayData& play, const MasterTables& tables, DateTime now);

// What a save tells of their progress, without what no game can have told.
Rows<sPassPlay> Believable(const Rows<sPassPlay>& sent, const MasterTables& tables);

Reply<nPassRewardReturn> Claim(Call& call, const nIdLvInfo& request);

}  // namespace Passes
