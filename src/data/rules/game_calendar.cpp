#include "data/rules/game_calendar.h"

namespace {

constexpr int DayStartsAt = 1;  // UTC
constexpr int HoursOfCounting = 10;

}  // namespace

DateTime GameCalendar::Day(DateTime now, int offset) {
    return now.AddHours(-DayStartsAt).Date().AddDays(offset).AddHours(DayStartsAt);
}

DateTime GameCalendar::Week(DateTime now, int offset) {
    const DateTime day = Day(now);
    return day.AddDays(7 * offset - (day.DayOfWeek() + 6) % 7);
}

DateTime GameCalendar::Month(DateTime now, int offset) {
    const DateTime day = Day(now);
    return DateTime(day.Year(), day.Month(), 1, DayStartsAt).AddMonths(offset);
}

DateTime GameCalendar::SeasonEnd(DateTime now, int offset) {
    return Week(now, offset + 1).AddHours(-HoursOfCounting);
}

int GameCalendar::DaysBetween(DateTime from, DateTime to) {
    return int((to - from).ticks / TimeSpan::Days(1).ticks);
}
