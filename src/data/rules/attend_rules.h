#pragma once

#include "data/records/attendance.h"

// The rules for boards of daily gifts, which client and server share.
namespace AttendRules {

// Returns the player's state at this time. A repeating board starts again on the day after its last gift was
// claimed. A board that ends with the month starts again with the next month.
cAttend Now(const dAttend& board, cAttend state, DateTime now);

bool IsFull(const dAttend& board, const cAttend& state);                // All gifts have been claimed.
bool IsOpen(const dAttend& board, const cAttend& state, DateTime now);  // Today's gift can be claimed.

}  // namespace AttendRules
