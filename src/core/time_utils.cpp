#include "core/time_utils.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/random.h"

namespace TimeUtils {

DateTime DT_Device = Clock::UtcNow();
DateTime DT_Now = DT_Device;
DateTime DT_NextDay = DT_Now;
DateTime DT_NextWeek = DT_Now;
DateTime DT_NextWeek0 = DT_Now;
DateTime DT_NextMonth = DT_Now;
DateTime DT_Today = DT_Now;
int NextDaySec = DAY1;
int NextDayRandDelay = 0;

namespace {

constexpr double DayStart = 3600;  // seconds after midnight

std::function<void()> processNewDay;
DateTime crossed;  // the last boundary that was reached

// The next boundaries lie after both clocks and after the last one: with a device that is behind the server,
// or parts of a second that the countdown leaves out, a day would begin again and again.
DateTime Latest() {
    return std::max({Clock::UtcNow(), DT_Now, crossed}).AddSeconds(-DayStart);
}

DateTime Boundary(DateTime date) {
    return date.AddSeconds(DayStart + NextDayRandDelay);
}

void CountDown() {
    NextDaySec = static_cast<int>((DT_NextDay - DT_Now).WholeSeconds());
}

void CalcAll() {
    CalcNextDay();
    CalcNextWeek();
    CalcNextMonth();
    CalcToday();
    CountDown();
}

void NextDay() {
    crossed = DT_NextDay;
    CalcAll();
    if (processNewDay) processNewDay();
}

}  // namespace

DateTime Now() {
    return Clock::UtcNow();
}

DateTime NowLocal() {
    return ToLocalTime(Now());
}

DateTime ToShowTime(DateTime utc) {
    return utc.AddHours(-4);
}

void OnNewDay(std::function<void()> process) {
    processNewDay = std::move(process);
}

void CalcNextDay() {
    DT_NextDay = Boundary(Latest().AddDays(1).Date());
}

void CalcNextWeek() {
    DateTime from = Latest();
    int days = (8 - from.DayOfWeek()) % 7;
    DT_NextWeek = Boundary(from.AddDays(days == 0 ? 7 : days).Date());
    DT_NextWeek0 = DT_NextWeek.AddHours(-10);
}

void CalcNextMonth() {
    DateTime month = Latest().AddMonths(1);
    DT_NextMonth = Boundary(DateTime(month.Year(), month.Month(), 1));
}

void CalcToday() {
    DT_Today = DT_NextDay.AddSeconds(-DAY1);
}

void SetNetworkTime(DateTime serverTime, bool newDelay) {
    if (serverTime == DateTime::Min()) return;
    if (newDelay) NextDayRandDelay = Dice().IntInclusive(0, 9);
    DT_Now = serverTime;
    crossed = DateTime::Min();
    CalcAll();
}

void AddNowSec1() {
    DT_Now = DT_Now.AddSeconds(1);
    if (--NextDaySec <= 0) NextDay();
}

void AddNowSec(double seconds) {
    DT_Now = DT_Now.AddSeconds(seconds);
    CountDown();
    if (DT_Now > DT_NextDay) NextDay();
}

void SaveDeviceTime() {
    DT_Device = Clock::UtcNow();
}

double ReCalcNow() {
    DateTime now = Clock::UtcNow();
    double away = (now - DT_Device).TotalSeconds();
    if (now <= DT_Device) return away;
    DT_Device = now;
    AddNowSec(away);
    return away;
}

int GetLocale() {
    static const int hours = static_cast<int>(Clock::LocalOffset().TotalSeconds() / 3600 + 0.4);
    return hours;
}

int GetCurDays() {
    return 1 << NowLocal().DayOfWeek();
}

DateTime ToUTCTime(DateTime local) {
    return local.AddHours(-9);
}

DateTime ToLocalTime(DateTime utc) {
    return utc.AddHours(9);
}

TimeSpan ToNextDayRemain() {
    return TimeSpan::Seconds(NextDaySec);
}

}  // namespace TimeUtils
