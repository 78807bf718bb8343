#pragma once

#include "engine/base/date_time.h"

// The one calendar of client and server: when the game's day, week or month began or begins. Days start at
// 01:00 UTC, weeks on Monday, months on the first. `steps` counts from the current one.
namespace GameCalendar {

DateTime Day(DateTime now, int steps = 0);
DateTime Week(DateTime now, int steps = 0);
DateTime Month(DateTime now, int steps = 0);
// When the season of that week ends. It began with the week, and its results are counted until the next.
DateTime SeasonEnd(DateTime now, int steps = 0);

int DaysBetween(DateTime from, DateTime to);  // whole ones

}  // namespace GameCalendar
