#pragma once

#include "engine/base/date_time.h"

// The game's clock and calendar (data/rules/game_calendar.h) on this device. Each new day, week and month can
// begin some seconds late here, so that not all clients send requests to a shared server at once.
namespace TimeUtils {

constexpr int SecondsPerDay = 86400;

// Returns the server's time: the time that the server sent last, plus the time since then. It doesn't
// depend on the device's clock.
DateTime Now();
// Sets the clock to the time in an answer. That time is a little late, since it has whole seconds and the
// answer needed time to arrive. So a clock that is ahead of it by no more than `tolerance` seconds stays as
// it is: if it went back, a save would look older than the one before it. DateTime::Min() is ignored.
void SetServerTime(DateTime time, double tolerance = 1);
void SetDayDelay(int seconds);  // Delays the start of each day, week and month.

DateTime Today();  // Returns when the current day began.
DateTime NextDay();
DateTime NextWeek();
// Returns when this week's season of the arcade and the guilds' raids ends. During the week's last hours
// that time is in the past.
DateTime SeasonEnd();
DateTime NextMonth();
TimeSpan TimeToNextDay();       // Not used by the game today.
DateTime DayOf(DateTime time);  // Returns the date of the server's day, without this device's delay.

DateTime ScheduleNow();                 // Returns the time on the UTC+9 clock, which schedules use.
DateTime ToScheduleTime(DateTime utc);  // Converts a time to that clock.
DateTime ToShowTime(DateTime utc);      // Converts it to the UTC-4 clock, which mail and news show.
DateTime ToPlayersTime(DateTime utc);   // Converts it to the player's own clock.

}  // namespace TimeUtils
