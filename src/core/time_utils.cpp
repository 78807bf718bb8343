#include "core/time_utils.h"

#include "data/rules/game_calendar.h"
#include "engine/base/clock.h"

namespace TimeUtils {

namespace {

TimeSpan serverAhead;  // The server's time minus the device's steady clock.
int dayDelay = 0;

// Returns a boundary of the game's calendar, plus this device's delay.
DateTime Boundary(DateTime (*calendar)(DateTime now, int steps), int steps) {
    return calendar(Now().AddSeconds(-dayDelay), steps).AddSeconds(dayDelay);
}

}  // namespace

DateTime Now() {
    return Clock::Steady() + serverAhead;
}

void SetServerTime(DateTime time, double tolerance) {
    const TimeSpan ahead = Now() - time;
    if (time == DateTime::Min() || (ahead >= TimeSpan{} && ahead <= TimeSpan::Seconds(tolerance))) return;
    serverAhead = time - Clock::Steady();
}

void SetDayDelay(int seconds) {
    dayDelay = seconds;
}

DateTime Today() {
    return Boundary(GameCalendar::Day, 0);
}

DateTime NextDay() {
    return Boundary(GameCalendar::Day, 1);
}

DateTime NextWeek() {
    return Boundary(GameCalendar::Week, 1);
}

DateTime NextSeason() {
    return Boundary(GameCalendar::SeasonEnd, 0);
}

DateTime NextMonth() {
    return Boundary(GameCalendar::Month, 1);
}

TimeSpan UntilNextDay() {
    return NextDay() - Now();
}

DateTime DayOf(DateTime time) {
    return GameCalendar::Day(time).Date();
}

DateTime NowLocal() {
    return ToLocalTime(Now());
}

DateTime ToLocalTime(DateTime utc) {
    return utc.AddHours(9);
}

DateTime ToShowTime(DateTime utc) {
    return utc + Clock::LocalOffset(utc);
}

}  // namespace TimeUtils
