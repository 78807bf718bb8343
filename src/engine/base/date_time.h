#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// A duration in ticks of 100 ns. A time of day is the duration since midnight.
struct TimeSpan {
    int64_t ticks = 0;

    // Parses a time of day such as "18:30:00". Any other text leaves `out` unchanged and returns false.
    static bool Parse(std::string_view text, TimeSpan& out);
    std::string ToString() const;

    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr TimeSpan Seconds(double seconds) {
        return {int64_t(seconds * TicksPerSecond + (seconds < 0 ? -0.5 : 0.5))};
    }
    static constexpr TimeSpan Minutes(double minutes) { return Seconds(minutes * 60); }
    static constexpr TimeSpan Hours(double hours) { return Seconds(hours * 3600); }
    static constexpr TimeSpan Days(double days) { return Seconds(days * 86400); }
    constexpr double TotalSeconds() const { return double(ticks) / TicksPerSecond; }
    constexpr int64_t WholeSeconds() const { return ticks / TicksPerSecond; }
    constexpr auto operator<=>(const TimeSpan&) const = default;
};

// A date and time of day from year 1 to the end of 9999, in ticks of 100 ns, without a time zone. Arithmetic
// stops at both ends of this range.
class DateTime {
public:
    static constexpr int64_t MaxTicks = 3155378975999999999;

    constexpr DateTime() = default;  // Midnight on 1 January of year 1.
    constexpr explicit DateTime(int64_t ticks)
        : ticks_(ticks < 0          ? 0
                 : ticks > MaxTicks ? MaxTicks
                                    : ticks) {}
    // Clamps each value to its range, so that 31 April becomes 30 April.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime Min() { return DateTime(); }
    static constexpr DateTime Max() { return DateTime(MaxTicks); }

    // Parses exactly "yyyy-MM-dd HH:mm:ss". Any other text leaves `out` unchanged and returns false.
    static bool Parse(std::string_view text, DateTime& out);
    std::string ToString() const;  // "yyyy-MM-dd HH:mm:ss"

    constexpr int64_t Ticks() const { return ticks_; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayOfWeek() const;  // 0 is Sunday.
    int DayOfYear() const;
    DateTime Date() const;  // The same day at 00:00:00.

    DateTime AddSeconds(double seconds) const;
    DateTime AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
    DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
    DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
    DateTime AddMonths(int months) const;  // Adding a month to 31 January gives the last day of February.
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    TimeSpan operator-(DateTime other) const { return {ticks_ - other.ticks_}; }
    constexpr auto operator<=>(const DateTime&) const = default;

private:
    int64_t ticks_ = 0;
};
