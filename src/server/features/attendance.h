#pragma once

#include "data/records/answers/attendance.h"
#include "data/records/attendance.h"
#include "server/call.h"

// The boards of daily gifts.
namespace Attendance {

Reply<AttendInfoReturn> Info(Call& call, const AttendTypeRequest& request);
Reply<AttendInfoReturn> Get(Call& call, const AttendTypeRequest& request);

// The gifts of the player's last day that were on those tables' boards and not taken, of boards that have
// ended.
std::vector<nGoods> TakeUnclaimed(nPlayData& play, const MasterTables& tables, DateTime lastDay,
                                  DateTime now);

}  // namespace Attendance
