#include "data/rules/game_calendar.h"

namespace {

constexpr int DayStartsAt = 1;  // o'clock UTC
constexpr int HoursOfCounting = 10;

}  // namespace

DateTime GameCalendar::Day(DateTime now, int steps) {
    return now.AddHours(-DayStartsAt).Date().AddDays(steps).AddHours(DayStartsAt);
}

DateTime GameCalendar::Week(DateTime now, int steps) {
    const DateTime day = Day(now);
    return day.AddDays(7 * steps - (day.DayOfWeek() + 6) % 7);
}

DateTime GameCalendar::Month(DateTime now, int steps) {
    const DateTime day = Day(now);
    return DateTime(day.Year(), day.Month(), 1, DayStartsAt).AddMonths(steps);
}

DateTime GameCalendar::SeasonEnd(DateTime now, int steps) {
    return Week(now, steps + 1).AddHours(-HoursOfCounting);
}

int GameCalendar::DaysBetween(DateTime from, DateTime to) {
    return int((to - from).ticks / TimeSpan::Days(1).ticks);
}
