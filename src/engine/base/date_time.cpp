#include "engine/base/date_time.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
constexpr int MarchToDecember = 306;  // Days from 1 March to the end of a year.
constexpr std::string_view DateTimeFormat = "yyyy-MM-dd HH:mm:ss";

struct CalendarDay {
    int year, month, day;
};

// Counts the days since 1 January of year 1. The calculation lets a year start in March, so that the leap day
// is its last day. The five months from March on have 153 days, and so have those from August on.
int64_t DaysSinceYear1(int year, int month, int day) {
    if (month <= 2) year--;
    const int64_t dayOfYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return year * int64_t{365} + year / 4 - year / 100 + year / 400 + dayOfYear - MarchToDecember;
}

CalendarDay ToCalendarDay(int64_t ticks) {
    const int64_t days = ticks / TicksPerDay + MarchToDecember;   // Since 1 March of year 0.
    const int64_t era = days / 146097, dayOfEra = days % 146097;  // An era is 400 years.
    // Takes out the leap days, so that each year has 365 days.
    const int64_t yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
    const int64_t dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const int64_t month = (5 * dayOfYear + 2) / 153;
    CalendarDay day;
    day.day = int(dayOfYear - (153 * month + 2) / 5 + 1);
    day.month = int(month < 10 ? month + 3 : month - 9);
    day.year = int(yearOfEra + era * 400 + (day.month <= 2 ? 1 : 0));
    return day;
}

int DaysInMonth(int year, int month) {
    if (month == 2) return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0 ? 29 : 28;
    return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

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
        int value = -1;
        next = std::from_chars(next, end, value).ptr;
        if (value < 0 || value > maxValues[i]) return false;
        seconds = seconds * 60 + value;
    }
    if (next != end) return false;
    out = Seconds(seconds);
    return true;
}

std::string TimeSpan::ToString() const {
    const int64_t seconds = WholeSeconds();
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    year = std::clamp(year, 1, 9999);
    month = std::clamp(month, 1, 12);
    day = std::clamp(day, 1, DaysInMonth(year, month));
    const int64_t seconds =
        std::clamp(hour, 0, 23) * 3600 + std::clamp(minute, 0, 59) * 60 + std::clamp(second, 0, 59);
    ticks_ = DaysSinceYear1(year, month, day) * TicksPerDay + seconds * TimeSpan::TicksPerSecond;
}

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
    if (year == 0 || month == 0 || month > 12 || day == 0 || day > DaysInMonth(year, month)) return false;
    if (hour > 23 || minute > 59 || second > 59) return false;
    out = DateTime(year, month, day, hour, minute, second);
    return true;
}

std::string DateTime::ToString() const {
    const CalendarDay day = ToCalendarDay(ticks_);
    std::string text(DateTimeFormat);
    const auto writeNumber = [&](size_t offset, size_t digits, int value) {
        for (; digits > 0; value /= 10) text[offset + --digits] = char('0' + value % 10);
    };
    writeNumber(0, 4, day.year);
    writeNumber(5, 2, day.month);
    writeNumber(8, 2, day.day);
    writeNumber(11, 2, Hour());
    writeNumber(14, 2, Minute());
    writeNumber(17, 2, Second());
    return text;
}

int DateTime::Year() const {
    return ToCalendarDay(ticks_).year;
}
int DateTime::Month() const {
    return ToCalendarDay(ticks_).month;
}
int DateTime::Day() const {
    return ToCalendarDay(ticks_).day;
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
    return int((ticks_ / TicksPerDay + 1) % 7);
}

int DateTime::DayOfYear() const {
    return int(ticks_ / TicksPerDay - DaysSinceYear1(Year(), 1, 1)) + 1;
}

DateTime DateTime::Date() const {
    return DateTime(ticks_ - ticks_ % TicksPerDay);
}

DateTime DateTime::AddSeconds(double seconds) const {
    if (std::isnan(seconds)) return *this;
    constexpr double maxSeconds = double(MaxTicks / TimeSpan::TicksPerSecond + 1);
    seconds = std::clamp(seconds, -maxSeconds, maxSeconds);
    // Converts whole seconds by themselves: a double can store them exactly, but not their ticks.
    const double wholeSeconds = std::trunc(seconds);
    const int64_t ticks = int64_t(wholeSeconds) * TimeSpan::TicksPerSecond +
                          std::llround((seconds - wholeSeconds) * TimeSpan::TicksPerSecond);
    return DateTime(AddClamped(ticks_, ticks));
}

DateTime DateTime::AddMonths(int months) const {
    const CalendarDay day = ToCalendarDay(ticks_);
    const int64_t monthsSinceYear0 = int64_t{day.year} * 12 + day.month - 1 + months;
    if (monthsSinceYear0 < 12) return Min();
    if (monthsSinceYear0 >= int64_t{10000} * 12) return Max();
    const int year = int(monthsSinceYear0 / 12), month = int(monthsSinceYear0 % 12) + 1;
    return DateTime(DateTime(year, month, day.day).ticks_ + ticks_ % TicksPerDay);
}

DateTime DateTime::operator+(TimeSpan span) const {
    return DateTime(AddClamped(ticks_, span.ticks));
}
DateTime DateTime::operator-(TimeSpan span) const {
    return DateTime(AddClamped(ticks_, span.ticks == INT64_MIN ? INT64_MAX : -span.ticks));
}
