#pragma once

#include "data/records/answers/attendance.h"
#include "data/records/attendance.h"
#include "server/call.h"

// The boards of daily gifts.
namespace Attendance {

Reply<AttendInfoReturn> Info(Call& call, const AttendTypeRequest& request);
Reply<AttendInfoReturn> ClaimGift(Call& call, const AttendTypeRequest& request);

// Returns the gifts that the player left unclaimed on `lastDay`, when he last played, from boards that have
// ended since. Marks them as claimed. `tables` are those of that day.
std::vector<nGoods> CollectUnclaimed(nPlayData& play, const MasterTables& tables, DateTime lastDay,
                                     DateTime now);

}  // namespace Attendance
