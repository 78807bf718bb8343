/*
 * Checks dates, time spans and the clock against fixed texts and tick counts. Texts go in through
 * Parse and come back through ToString, so reading and writing must agree, and results beyond the
 * calendar have to stop at its ends. The clock tests change state that the whole process shares,
 * the clock's source and TZ, and put it back at their end.
 */
#include "engine/base/date_time.h"

#include <cstdlib>
#include <ctime>
#include <limits>

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace {

DateTime ParseDate(const char* text) {
    DateTime date;
    EXPECT_TRUE(DateTime::Parse(text, date)) << text;
    return date;
}

TEST(DateTime, ReadsDatesAndRefusesOtherTexts) {
    for (const char* text : {"0001-01-01 00:00:00", "1900-02-28 23:59:59", "2000-02-29 12:00:00",
                             "2024-03-05 07:08:09", "9999-12-31 23:59:59"})
        EXPECT_EQ(ParseDate(text).ToString(), text);

    // One target serves all the wrong texts: a failed Parse must leave the old value in it.
    DateTime kept = DateTime(2024, 1, 2);
    for (const char* wrong :
         {"", "2024-03-05", "2024-3-5 07:08:09", "2024-03-05T07:08:09", "2024-03-05 07:08:09 ",
          "2023-02-29 00:00:00", "1900-02-29 00:00:00", "2024-04-31 00:00:00", "2024-01-01 24:00:00",
          "2024-01-01 00:60:00", "0000-00-00 00:00:00", "2024-13-01 00:00:00", "2024-01-01 -1:00:00"}) {
        EXPECT_FALSE(DateTime::Parse(wrong, kept)) << wrong;
        EXPECT_EQ(kept, DateTime(2024, 1, 2));
    }
}

TEST(TimeSpan, ReadsTimesOfDayAndRefusesOtherTexts) {
    TimeSpan time;
    for (const char* text : {"00:00:00", "21:05:30", "24:00:00"}) {
        EXPECT_TRUE(TimeSpan::Parse(text, time)) << text;
        EXPECT_EQ(time.ToString(), text);
    }
    for (const char* wrong : {"", "21", "21:00", "21:00:", "21:00:00:00", "21:60:00", "-1:00:00", "25:00:00"})
        EXPECT_FALSE(TimeSpan::Parse(wrong, time)) << wrong;
    // The last text that could be read was 24:00:00, which a time span accepts although a date
    // refuses it as an hour. The failed reads after it changed nothing.
    EXPECT_EQ(time, TimeSpan::Hours(24));
}

TEST(DateTime, KnowsTheCalendar) {
    // The ticks of 1969 years with 477 leap days.
    EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621355968000000000);
    // The division drops the fraction, because MaxTicks lies somewhere within the last second of
    // 9999.
    EXPECT_EQ(DateTime(9999, 12, 31, 23, 59, 59).Ticks() / TimeSpan::TicksPerSecond,
              DateTime::MaxTicks / TimeSpan::TicksPerSecond);
    // Each day of four centuries follows the one before it.
    DateTime day(1999, 12, 31);
    // 400 years of 365 days and 97 leap days: 146000 + 97 = 146097. The calendar repeats after
    // that.
    for (int i = 0; i < 146097; i++) {
        const DateTime next = day.AddDays(1);
        ASSERT_EQ(next.DayOfWeek(), (day.DayOfWeek() + 1) % 7);
        ASSERT_EQ(DateTime(next.Year(), next.Month(), next.Day()), next);
        ASSERT_EQ(next.DayOfYear(), next.Month() == 1 && next.Day() == 1 ? 1 : day.DayOfYear() + 1);
        day = next;
    }
    EXPECT_EQ(day, DateTime(2399, 12, 31));
    EXPECT_EQ(DateTime(2024, 3, 3).DayOfWeek(), 0);  // A Sunday.
}

TEST(DateTime, CalculatesAndStopsAtBothEnds) {
    const DateTime date = ParseDate("2024-01-31 22:30:15");
    // January 31 has no counterpart in February, so the day is cut to the month's last one: 29 in
    // 2024, 28 in 2023.
    EXPECT_EQ(date.AddMonths(1).ToString(), "2024-02-29 22:30:15");
    EXPECT_EQ(date.AddMonths(-11).ToString(), "2023-02-28 22:30:15");
    EXPECT_EQ(date.AddHours(1.5).ToString(), "2024-02-01 00:00:15");
    EXPECT_EQ(date.AddSeconds(0.1) - date, TimeSpan::Seconds(0.1));
    EXPECT_EQ(date.AddSeconds(-1e9).AddSeconds(1e9), date);
    EXPECT_EQ(date.Date().ToString(), "2024-01-31 00:00:00");
    EXPECT_EQ(TimeSpan::Seconds(0.29).ticks, 2'900'000);
    EXPECT_EQ(TimeSpan::Seconds(-0.29).ticks, -2'900'000);

    EXPECT_EQ(DateTime::Min().AddDays(-1), DateTime::Min());
    // INT64_MIN has no positive counterpart, so the subtraction can't simply add the negated span.
    EXPECT_EQ(DateTime::Min() - TimeSpan{INT64_MIN}, DateTime::Max());
    EXPECT_EQ(DateTime::Max().AddSeconds(1), DateTime::Max());
    EXPECT_EQ(DateTime::Max().AddMonths(1), DateTime::Max());
    EXPECT_EQ(DateTime::Min().AddMonths(-1), DateTime::Min());
    EXPECT_EQ(date.AddDays(std::numeric_limits<double>::infinity()), DateTime::Max());
    EXPECT_EQ(date.AddDays(std::numeric_limits<double>::quiet_NaN()), date);
    // The constructor cuts each part to its range: day 31 to 28, hour 25 to 23.
    EXPECT_EQ(DateTime(2023, 2, 31, 25), DateTime(2023, 2, 28, 23));
}

TEST(Clock, StandsStillUntilItIsAdvanced) {
    const DateTime start(2024, 5, 6, 7, 8, 9);
    Clock::UseVirtual(start, TimeSpan::Hours(9));
    EXPECT_EQ(Clock::UtcNow(), start);
    EXPECT_EQ(Clock::LocalOffset(start), TimeSpan::Hours(9));
    // An hour of frames is an hour, give or take one tick: rounding errors don't add up.
    for (int frame = 0; frame < 60 * 3600; frame++) Clock::Advance(1 / 60.0);
    // A frame is 166666.67 ticks. Dropping the fraction in each of the 216000 frames would lose
    // 144000 ticks, or 14.4 ms.
    EXPECT_LE(std::abs((Clock::UtcNow() - start).ticks - TimeSpan::Hours(1).ticks), 1);

    Clock::UseDeviceClock();
    // This date lies after the virtual time reached above, so a clock that is still virtual fails
    // here.
    EXPECT_GT(Clock::UtcNow(), DateTime(2024, 12, 31));
}

TEST(Clock, KnowsSummerTime) {
    const char* before = std::getenv("TZ");
    // A copy is needed, since setenv may invalidate the text that getenv returned.
    const std::string zone = before ? before : "";
    // POSIX counts westward, so CET-1 is one hour ahead of UTC. Summer time lasts from the last
    // Sunday of March to the last one of October.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    EXPECT_EQ(Clock::LocalOffset({2026, 1, 15, 12}), TimeSpan::Hours(1));
    EXPECT_EQ(Clock::LocalOffset({2026, 7, 15, 12}), TimeSpan::Hours(2));
    before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
    tzset();
}

}  // namespace
