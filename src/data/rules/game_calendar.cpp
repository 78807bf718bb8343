/*
 * Finds the limits of game days, weeks, months and seasons. DayStart sets the hour at which a day
 * changes, and the functions for longer periods build on it.
 */
#include "data/rules/game_calendar.h"

namespace {

constexpr int DayStartHour = 1;  // UTC
constexpr int HoursBetweenSeasons = 10;

}  // namespace

DateTime GameCalendar::DayStart(DateTime now, int offset) {
    // Moving back by DayStartHour before cutting off the time puts 00:30 UTC on 5 March into the
    // day that began at 01:00 on 4 March.
    return now.AddHours(-DayStartHour).Date().AddDays(offset).AddHours(DayStartHour);
}

DateTime GameCalendar::WeekStart(DateTime now, int offset) {
    const DateTime day = DayStart(now);
    // The remainder is the number of days since Monday: 0 on Monday, 6 on Sunday.
    return day.AddDays(7 * offset - (day.DayOfWeek() + 6) % 7);
}

DateTime GameCalendar::MonthStart(DateTime now, int offset) {
    const DateTime day = DayStart(now);
    return DateTime(day.Year(), day.Month(), 1, DayStartHour).AddMonths(offset);
}

DateTime GameCalendar::SeasonEnd(DateTime now, int offset) {
    // Monday 01:00 minus 10 hours is Sunday 15:00 UTC. From then until the week ends, the result
    // for offset 0 lies in the past.
    return WeekStart(now, offset + 1).AddHours(-HoursBetweenSeasons);
}

int GameCalendar::DaysBetween(DateTime from, DateTime to) {
    return int((to - from).ticks / TimeSpan::Days(1).ticks);
}

DateTime GameCalendar::WholeSecond(DateTime date) {
    return DateTime(date.Ticks() - date.Ticks() % TimeSpan::TicksPerSecond);
}
