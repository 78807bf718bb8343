#include "data/rules/game_calendar.h"

#include <gtest/gtest.h>

// Days begin at one o'clock, weeks on Monday. Seasons end on Sunday at 15:00.
TEST(GameCalendar, KnowsWhenPeriodsBeginAndSeasonsEnd) {
    const DateTime now(2026, 5, 1, 0, 30);  // A Friday. In the game it is still Thursday, April 30.
    EXPECT_EQ(GameCalendar::DayStart(now), DateTime(2026, 4, 30, 1));
    EXPECT_EQ(GameCalendar::DayStart(now.AddHours(1)), DateTime(2026, 5, 1, 1));
    EXPECT_EQ(GameCalendar::WeekStart(now), DateTime(2026, 4, 27, 1));
    EXPECT_EQ(GameCalendar::WeekStart(DateTime(2026, 5, 3, 12), 1), DateTime(2026, 5, 4, 1));
    EXPECT_EQ(GameCalendar::MonthStart(now), DateTime(2026, 4, 1, 1));
    EXPECT_EQ(GameCalendar::MonthStart(DateTime(2026, 12, 5), 1), DateTime(2027, 1, 1, 1));
    EXPECT_EQ(GameCalendar::SeasonEnd(now), DateTime(2026, 5, 3, 15));
    EXPECT_EQ(GameCalendar::SeasonEnd(now, -1), DateTime(2026, 4, 26, 15));
}
