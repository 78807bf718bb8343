#pragma once

#include "engine/base/date_time.h"

// The calendar of client and server. Days start at 01:00 UTC, weeks on Monday, and months on the first. The
// functions return when the current day, week or month began. With `offset` 1 they return when the next one
// begins, and so on.
namespace GameCalendar {

DateTime DayStart(DateTime now, int offset = 0);
DateTime WeekStart(DateTime now, int offset = 0);
DateTime MonthStart(DateTime now, int offset = 0);
// Returns when this week's season of the arcade and of the guilds' raids ends. It began with the week. The
// next season begins some hours later, with the next week.
DateTime SeasonEnd(DateTime now, int offset = 0);

int DaysBetween(DateTime from, DateTime to);  // Counts whole days only.

// Returns the date without its fraction of a second. Dates are sent like this. With a fraction, a wait would
// end on the device before it ends on the server.
DateTime WholeSecond(DateTime date);

}  // namespace GameCalendar
