#pragma once

#include "data/records/answers/attendance.h"
#include "data/records/attendance.h"
#include "server/call.h"

// The boards of daily gifts.
namespace Attendance {

Reply<AttendInfoReturn> Info(Call& call, const AttendTypeRequest& request);
Reply<AttendInfoReturn> Get(Call& call, const AttendTypeRequest& request);

}  // namespace Attendance
