#pragma once

#include <functional>

#include "engine/base/date_time.h"

// The game's calendar. Days begin at 01:00 UTC, weeks on Monday, months on the first, each a few random
// seconds later so that not every client asks the server at once.
namespace TimeUtils {

extern DateTime DT_Device;  // the device's time when the application last paused
extern DateTime DT_Now;     // the server's time, advanced by the heartbeat
extern DateTime DT_NextDay;
extern DateTime DT_NextWeek;
extern DateTime DT_NextWeek0;  // end of the weekly seasons, 10 hours before the week's
extern DateTime DT_NextMonth;
extern DateTime DT_Today;     // start of the current day
extern int NextDaySec;        // seconds until the next day
extern int NextDayRandDelay;  // seconds added to every boundary

constexpr int DAY1 = 86400;
constexpr int DAY2 = 2 * DAY1;
constexpr int DAY3 = 3 * DAY1;
constexpr int DAY4 = 4 * DAY1;
constexpr int DAY5 = 5 * DAY1;
constexpr int DAY6 = 6 * DAY1;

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

inline DateTime NextDayUtc() {
    return DT_NextDay;
}
inline DateTime TodayUtc() {
    return DT_Today;
}
inline DateTime NextWeekUtc() {
    return DT_NextWeek;
}
inline DateTime NextWeek0Utc() {
    return DT_NextWeek0;
}
inline DateTime NextMonthUtc() {
    return DT_NextMonth;
}

void CalcNextDay();
void CalcNextWeek();
void CalcNextMonth();
void CalcToday();

int GetLocale();                     // the device's offset from UTC in hours
int GetCurDays();                    // today's weekday on the UTC+9 clock, as a flag of fDays
DateTime ToUTCTime(DateTime local);  // from and to the UTC+9 clock
DateTime ToLocalTime(DateTime utc);
TimeSpan ToNextDayRemain();

}  // namespace TimeUtils
