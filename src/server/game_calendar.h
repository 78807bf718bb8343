#pragma once

#include "engine/base/date_time.h"

// When the game's day, week or month began or begins: they start at 01:00 UTC, weeks on Monday. `steps`
// counts from the current one.
namespace GameCalendar {

DateTime Day(DateTime now, int steps = 0);
DateTime Week(DateTime now, int steps = 0);
DateTime Month(DateTime now, int steps = 0);

}  // namespace GameCalendar
