#pragma once

#include "data/records/attendance.h"

// The rules for boards of daily gifts, which client and server share.
namespace AttendanceRules {

// Returns the player's state at this time. A repeating board starts again on the day after its last gift was
// claimed. A board that ends with the month starts again with the next month.
cAttend CurrentState(const dAttend& board, cAttend state, DateTime now);

bool IsComplete(const dAttend& board, const cAttend& state);              // All gifts have been claimed.
bool CanClaim(const dAttend& board, const cAttend& state, DateTime now);  // Today's gift can be claimed.

}  // namespace AttendanceRules
