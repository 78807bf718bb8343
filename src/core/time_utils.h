#pragma once

#include <functional>

#include "engine/base/date_time.h"

// The game's calendar. Days begin at 01:00 UTC, weeks on Monday, months on the first, each a few random
// seconds later so that not every client asks the server at once.
namespace TimeUtils {

extern DateTime pausedAt;   // the device's time when the application last paused
extern DateTime serverNow;  // the server's time, advanced by the heartbeat
extern DateTime nextDay;
extern DateTime nextWeek;
extern DateTime nextSeason;  // end of the weekly seasons, 10 hours before the week's
extern DateTime nextMonth;
extern DateTime today;        // start of the current day
extern int NextDaySec;        // seconds until the next day
extern int NextDayRandDelay;  // seconds added to every boundary

constexpr int SecondsOfDay = 86400;

// The device's time: what dates are compared with.
DateTime Now();
DateTime NowLocal();                // UTC+9, for schedules
DateTime ToShowTime(DateTime utc);  // UTC-4, for dates that are shown

// Called once at every change of day.
void OnNewDay(std::function<void()> process);

void SetNetworkTime(DateTime serverTime, bool newDelay);  // the lowest date-time is ignored
void AddNowSec1();
void AddNowSec(double seconds);
void SaveDeviceTime();  // the application pauses
double ReCalcNow();     // it comes back: catches up and returns the seconds away

inline DateTime NextDay() {
    return nextDay;
}
inline DateTime Today() {
    return today;
}
inline DateTime NextWeek() {
    return nextWeek;
}
inline DateTime NextSeason() {
    return nextSeason;
}
inline DateTime NextMonth() {
    return nextMonth;
}

void CalcNextDay();
void CalcNextWeek();
void CalcNextMonth();
void CalcToday();

int GetLocale();                         // the device's offset from UTC in hours
int WeekdayFlag();                       // today's weekday on the UTC+9 clock, as a flag of fDays
DateTime FromLocalTime(DateTime local);  // from and to the UTC+9 clock
DateTime ToLocalTime(DateTime utc);
TimeSpan UntilNextDay();

}  // namespace TimeUtils
