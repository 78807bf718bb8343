#include "core/time_utils.h"

#include "engine/base/clock.h"

namespace TimeUtils {

namespace {

constexpr int DayStart = 3600;  // seconds after midnight

TimeSpan serverAhead;  // of the device's steady clock
int dayDelay = 0;

DateTime Date() {
    return DayOf(Now().AddSeconds(-dayDelay));
}

DateTime Boundary(DateTime date) {
    return date.AddSeconds(DayStart + dayDelay);
}

}  // namespace

DateTime Now() {
    return Clock::Steady() + serverAhead;
}

void SetServerTime(DateTime time) {
    if (time != DateTime::Min()) serverAhead = time - Clock::Steady();
}

void SetDayDelay(int seconds) {
    dayDelay = seconds;
}

DateTime Today() {
    return Boundary(Date());
}

DateTime NextDay() {
    return Today().AddDays(1);
}

DateTime NextWeek() {
    const DateTime date = Date();
    const int sinceMonday = (date.DayOfWeek() + 6) % 7;
    return Boundary(date.AddDays(7 - sinceMonday));
}

DateTime NextSeason() {
    return NextWeek().AddHours(-10);
}

DateTime NextMonth() {
    const DateTime month = Date().AddMonths(1);
    return Boundary(DateTime(month.Year(), month.Month(), 1));
}

TimeSpan UntilNextDay() {
    return NextDay() - Now();
}

DateTime DayOf(DateTime time) {
    return time.AddSeconds(-DayStart).Date();
}

DateTime NowLocal() {
    return ToLocalTime(Now());
}

DateTime ToLocalTime(DateTime utc) {
    return utc.AddHours(9);
}

DateTime ToShowTime(DateTime utc) {
    return utc.AddHours(-4);
}

}  // namespace TimeUtils
