#pragma once

#include "engine/base/date_time.h"

// The game's clock and calendar (data/rules/game_calendar.h) on this device. Each new day, week and month
// may come some seconds late here, so that not all clients ask a shared server at once.
namespace TimeUtils {

constexpr int SecondsOfDay = 86400;

// Returns the server's time: that of its last answer plus the time since then. Setting the device's clock has
// no effect on it.
DateTime Now();
// Sets the clock, unless it is ahead by no more than `tolerance` seconds. An answer tells whole seconds and
// is old when it arrives; a clock that went back by that would make a save look older than the one before it.
// The lowest date-time is ignored.
void SetServerTime(DateTime time, double tolerance = 1);
void SetDayDelay(int seconds);  // added to every boundary

DateTime Today();  // when the current day began
DateTime NextDay();
DateTime NextWeek();
DateTime NextSeason();  // the end of this week's season; in the week's last hours it is in the past
DateTime NextMonth();
TimeSpan UntilNextDay();
DateTime DayOf(DateTime time);  // the date of the server's day at that time, without the delay

DateTime NowLocal();  // on the UTC+9 clock, for schedules
DateTime ToLocalTime(DateTime utc);
DateTime ToShowTime(DateTime utc);  // on the player's own clock, for times that are shown

}  // namespace TimeUtils
