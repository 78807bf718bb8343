#include "core/time_utils.h"

#include "data/rules/game_calendar.h"
#include "engine/base/clock.h"

namespace TimeUtils {

namespace {

TimeSpan serverOffset;  // The server's time minus the device's steady clock.
int dayDelaySeconds = 0;

// Returns when a day, week or month begins or a season ends, including this device's delay.
DateTime DelayedBoundary(DateTime (*boundary)(DateTime now, int offset), int offset) {
    return boundary(Now().AddSeconds(-dayDelaySeconds), offset).AddSeconds(dayDelaySeconds);
}

}  // namespace

DateTime Now() {
    return Clock::SteadyNow() + serverOffset;
}

void SetServerTime(DateTime time, double tolerance) {
    const TimeSpan ahead = Now() - time;
    if (time == DateTime::Min() || (ahead >= TimeSpan{} && ahead <= TimeSpan::Seconds(tolerance))) return;
    serverOffset = time - Clock::SteadyNow();
}

void SetDayDelay(int seconds) {
    dayDelaySeconds = seconds;
}

DateTime Today() {
    return DelayedBoundary(GameCalendar::DayStart, 0);
}

DateTime NextDay() {
    return DelayedBoundary(GameCalendar::DayStart, 1);
}

DateTime NextWeek() {
    return DelayedBoundary(GameCalendar::WeekStart, 1);
}

DateTime SeasonEnd() {
    return DelayedBoundary(GameCalendar::SeasonEnd, 0);
}

DateTime NextMonth() {
    return DelayedBoundary(GameCalendar::MonthStart, 1);
}

TimeSpan TimeToNextDay() {
    return NextDay() - Now();
}

DateTime DayOf(DateTime time) {
    return GameCalendar::DayStart(time).Date();
}

DateTime ScheduleNow() {
    return ToScheduleTime(Now());
}

DateTime ToScheduleTime(DateTime utc) {
    return utc.AddHours(9);  // The UTC+9 clock of the schedules, wherever the player is.
}

DateTime ToShowTime(DateTime utc) {
    return utc.AddHours(-4);
}

DateTime ToPlayersTime(DateTime utc) {
    return utc + Clock::LocalOffset(utc);
}

}  // namespace TimeUtils
