/*
 * Converts between ticks, calendar fields and text. A DateTime stores only ticks since the start
 * of year 1; its fields are worked out on each call, with std::chrono supplying the calendar.
 * Parsing refuses values out of range, while the constructor and the arithmetic clamp them.
 */
#include "engine/base/date_time.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>

namespace chrono = std::chrono;

namespace {

constexpr int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
constexpr std::string_view DateTimeFormat = "yyyy-MM-dd HH:mm:ss";
constexpr chrono::sys_days FirstDay = chrono::year(1) / 1 / 1;

chrono::year_month_day CalendarDayOf(int64_t ticks) {
    return FirstDay + chrono::days(ticks / TicksPerDay);
}

// Expects ticks of at least 0. The upper limit is tested before adding, because the sum could
// overflow. A negative `more` can't overflow then, and a sum below 0 becomes 0.
int64_t AddClamped(int64_t ticks, int64_t more) {
    if (more > 0 && ticks > DateTime::MaxTicks - more) return DateTime::MaxTicks;
    return std::max<int64_t>(ticks + more, 0);
}

}  // namespace

bool TimeSpan::Parse(std::string_view text, TimeSpan& out) {
    constexpr int maxValues[] = {24, 59, 59};  // "24:00:00" is the end of a day.
    const char *next = text.data(), *end = next + text.size();
    int seconds = 0;
    for (size_t i = 0; i < std::size(maxValues); i++) {
        if (i > 0) {
            if (next == end || *next != ':') return false;
            ++next;
        }
        // from_chars leaves the value alone when it finds no number or one too large for an int,
        // so -1 marks both failures.
        int value = -1;
        next = std::from_chars(next, end, value).ptr;
        if (value < 0 || value > maxValues[i]) return false;
        // "18:30:00" goes from 18 to 1110 minutes and then to 66600 seconds.
        seconds = seconds * 60 + value;
    }
    if (next != end) return false;
    out = Seconds(seconds);
    return true;
}

// Hours aren't wrapped at a day: 90000 seconds give "25:00:00".
std::string TimeSpan::ToString() const {
    const int64_t seconds = WholeSeconds();
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    year = std::clamp(year, 1, 9999);
    month = std::clamp(month, 1, 12);
    // Needs the clamped year and month, since the last day depends on both: 31 February 2023
    // becomes the 28th.
    const chrono::year_month_day lastDay = chrono::year(year) / month / chrono::last;
    day = std::clamp(day, 1, int(unsigned(lastDay.day())));
    const int64_t seconds =
        std::clamp(hour, 0, 23) * 3600 + std::clamp(minute, 0, 59) * 60 + std::clamp(second, 0, 59);
    const chrono::sys_days date = chrono::year(year) / month / day;
    ticks_ = (date - FirstDay).count() * TicksPerDay + seconds * TimeSpan::TicksPerSecond;
}

// Uses the format as a template: a separator must match exactly and moves on to the next value,
// and every other position must hold a digit. The equal length checked first keeps both indexes in
// range.
bool DateTime::Parse(std::string_view text, DateTime& out) {
    if (text.size() != DateTimeFormat.size()) return false;
    int values[6] = {}, index = 0;
    for (size_t i = 0; i < text.size(); i++) {
        const bool digit = text[i] >= '0' && text[i] <= '9';
        const bool separator =
            DateTimeFormat[i] == '-' || DateTimeFormat[i] == ' ' || DateTimeFormat[i] == ':';
        if (separator ? text[i] != DateTimeFormat[i] : !digit) return false;
        if (separator)
            index++;
        else
            values[index] = values[index] * 10 + text[i] - '0';
    }
    const auto [year, month, day, hour, minute, second] = values;
    // The constructor would silently turn 2023-02-29 into the 28th, so impossible dates must be
    // refused before it. std::chrono accepts year 0, but DateTime starts at year 1.
    if (year == 0 || !(chrono::year(year) / month / day).ok()) return false;
    if (hour > 23 || minute > 59 || second > 59) return false;
    out = DateTime(year, month, day, hour, minute, second);
    return true;
}

std::string DateTime::ToString() const {
    return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", Year(), Month(), Day(), Hour(), Minute(),
                       Second());
}

int DateTime::Year() const {
    return int(CalendarDayOf(ticks_).year());
}
int DateTime::Month() const {
    return int(unsigned(CalendarDayOf(ticks_).month()));
}
int DateTime::Day() const {
    return int(unsigned(CalendarDayOf(ticks_).day()));
}
int DateTime::Hour() const {
    return int(ticks_ / (3600 * TimeSpan::TicksPerSecond) % 24);
}
int DateTime::Minute() const {
    return int(ticks_ / (60 * TimeSpan::TicksPerSecond) % 60);
}
int DateTime::Second() const {
    return int(ticks_ / TimeSpan::TicksPerSecond % 60);
}
int DateTime::DayOfWeek() const {
    // Day 0, 1 January of year 1, is a Monday in this calendar, so adding 1 makes Sunday 0.
    return int((ticks_ / TicksPerDay + 1) % 7);
}

int DateTime::DayOfYear() const {
    return int((*this - DateTime(Year(), 1, 1)).ticks / TicksPerDay) + 1;
}

DateTime DateTime::Date() const {
    return DateTime(ticks_ - ticks_ % TicksPerDay);
}

DateTime DateTime::AddSeconds(double seconds) const {
    // std::clamp would let NaN through, and converting it to an integer is undefined.
    if (std::isnan(seconds)) return *this;
    // Slightly more than the whole range of DateTime, so clamping to it doesn't change the result,
    // and the product with TicksPerSecond still fits into 64 bits.
    constexpr double maxSeconds = double(MaxTicks / TimeSpan::TicksPerSecond + 1);
    seconds = std::clamp(seconds, -maxSeconds, maxSeconds);
    // Converts whole seconds by themselves: a double can store them exactly, but not their ticks.
    const double wholeSeconds = std::trunc(seconds);
    const int64_t ticks = int64_t(wholeSeconds) * TimeSpan::TicksPerSecond +
                          std::llround((seconds - wholeSeconds) * TimeSpan::TicksPerSecond);
    return DateTime(AddClamped(ticks_, ticks));
}

DateTime DateTime::AddMonths(int months) const {
    // Counts months from zero, so that division gives the year and the remainder the month.
    // November 2023 plus 3 is 2023 * 12 + 10 + 3 = 24289, which gives year 2024, remainder 1, and
    // so February.
    const int64_t monthsSinceYear0 = int64_t{Year()} * 12 + Month() - 1 + months;
    if (monthsSinceYear0 < 12) return Min();
    if (monthsSinceYear0 >= int64_t{10000} * 12) return Max();
    const int year = int(monthsSinceYear0 / 12), month = int(monthsSinceYear0 % 12) + 1;
    // The constructor shortens the day to the length of the new month. The time of day is added as
    // ticks, because the constructor takes only whole seconds and would drop the fraction.
    return DateTime(DateTime(year, month, Day()).ticks_ + ticks_ % TicksPerDay);
}

DateTime DateTime::operator+(TimeSpan span) const {
    return DateTime(AddClamped(ticks_, span.ticks));
}
DateTime DateTime::operator-(TimeSpan span) const {
    // INT64_MIN can't be negated within 64 bits. INT64_MAX replaces it and leads to the same end,
    // MaxTicks.
    return DateTime(AddClamped(ticks_, span.ticks == INT64_MIN ? INT64_MAX : -span.ticks));
}
