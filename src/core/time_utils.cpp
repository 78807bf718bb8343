#include "core/time_utils.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/random.h"

namespace TimeUtils {

DateTime pausedAt = Clock::UtcNow();
DateTime serverNow = pausedAt;
DateTime nextDay = serverNow;
DateTime nextWeek = serverNow;
DateTime nextSeason = serverNow;
DateTime nextMonth = serverNow;
DateTime today = serverNow;
int NextDaySec = SecondsOfDay;
int NextDayRandDelay = 0;

namespace {

constexpr double DayStart = 3600;  // seconds after midnight

std::function<void()> processNewDay;
DateTime crossed;  // the last boundary that was reached

// The next boundaries lie after both clocks and after the last one: with a device that is behind the server,
// or parts of a second that the countdown leaves out, a day would begin again and again.
DateTime Latest() {
    return std::max({Clock::UtcNow(), serverNow, crossed}).AddSeconds(-DayStart);
}

DateTime Boundary(DateTime date) {
    return date.AddSeconds(DayStart + NextDayRandDelay);
}

void CountDown() {
    NextDaySec = static_cast<int>((nextDay - serverNow).WholeSeconds());
}

void CalcAll() {
    CalcNextDay();
    CalcNextWeek();
    CalcNextMonth();
    CalcToday();
    CountDown();
}

void CrossDay() {
    crossed = nextDay;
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
    nextDay = Boundary(Latest().AddDays(1).Date());
}

void CalcNextWeek() {
    DateTime from = Latest();
    int days = (8 - from.DayOfWeek()) % 7;
    nextWeek = Boundary(from.AddDays(days == 0 ? 7 : days).Date());
    nextSeason = nextWeek.AddHours(-10);
}

void CalcNextMonth() {
    DateTime month = Latest().AddMonths(1);
    nextMonth = Boundary(DateTime(month.Year(), month.Month(), 1));
}

void CalcToday() {
    today = nextDay.AddSeconds(-SecondsOfDay);
}

void SetNetworkTime(DateTime serverTime, bool newDelay) {
    if (serverTime == DateTime::Min()) return;
    if (newDelay) NextDayRandDelay = Dice().IntInclusive(0, 9);
    serverNow = serverTime;
    crossed = DateTime::Min();
    CalcAll();
}

void AddNowSec1() {
    serverNow = serverNow.AddSeconds(1);
    if (--NextDaySec <= 0) CrossDay();
}

void AddNowSec(double seconds) {
    serverNow = serverNow.AddSeconds(seconds);
    CountDown();
    if (serverNow > nextDay) CrossDay();
}

void SaveDeviceTime() {
    pausedAt = Clock::UtcNow();
}

double ReCalcNow() {
    DateTime now = Clock::UtcNow();
    double away = (now - pausedAt).TotalSeconds();
    if (now <= pausedAt) return away;
    pausedAt = now;
    AddNowSec(away);
    return away;
}

int GetLocale() {
    static const int hours = static_cast<int>(Clock::LocalOffset().TotalSeconds() / 3600 + 0.4);
    return hours;
}

int WeekdayFlag() {
    return 1 << NowLocal().DayOfWeek();
}

DateTime FromLocalTime(DateTime local) {
    return local.AddHours(-9);
}

DateTime ToLocalTime(DateTime utc) {
    return utc.AddHours(9);
}

TimeSpan UntilNextDay() {
    return TimeSpan::Seconds(NextDaySec);
}

}  // namespace TimeUtils
