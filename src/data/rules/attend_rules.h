#pragma once

#include "data/records/attendance.h"

// How the boards of daily gifts go on from day to day.
namespace AttendRules {

// The player's state as it stands now. A repeating board starts over on the day after its last gift, and one
// that ends with the month starts over with the next.
cAttend Now(const dAttend& board, cAttend play, DateTime now);

bool IsFull(const dAttend& board, const cAttend& play);
bool IsOpen(const dAttend& board, const cAttend& play, DateTime now);  // today's gift can be taken

}  // namespace AttendRules
