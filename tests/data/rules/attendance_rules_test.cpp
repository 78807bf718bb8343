#include "data/rules/attendance_rules.h"

#include <gtest/gtest.h>

#include "data/rules/game_calendar.h"

namespace {

// Claims a gift every day, an hour earlier each time, and returns the numbers of the claimed days.
std::vector<int> ClaimDaily(bool repeats, bool monthly, int gifts, DateTime from, int days) {
    cAttend play;
    std::vector<int> claimed;
    for (DateTime now = from; days-- > 0; now = now.AddHours(23)) {
        const DateTime end = monthly ? GameCalendar::MonthStart(now, 1) : DateTime(2099, 12, 31);
        const dAttend board{
            .isRepeat = repeats, .rewards = std::vector<AttendReward>(size_t(gifts)), .endAt = end};
        play = AttendanceRules::CurrentState(board, play, now);
        if (!AttendanceRules::CanClaim(board, play, now)) continue;
        claimed.push_back(++play.day);
        play.attendAt = now;
        EXPECT_FALSE(AttendanceRules::CanClaim(board, play, now.AddHours(15.9)));
        EXPECT_EQ(AttendanceRules::CurrentState(board, play, now).day, play.day)
            << "a full board stays until tomorrow";
    }
    return claimed;
}

TEST(AttendanceRules, RepeatingBoardsStartOverWhenFullAndMonthlyOnesEachMonth) {
    const DateTime from(2026, 1, 28, 9);
    EXPECT_EQ(ClaimDaily(true, false, 3, from, 7), (std::vector{1, 2, 3, 1, 2, 3, 1}));
    EXPECT_EQ(ClaimDaily(false, true, 3, from, 9), (std::vector{1, 2, 3, 1, 2, 3})) << "four January days";
    EXPECT_EQ(ClaimDaily(false, true, 10, from, 6), (std::vector{1, 2, 3, 4, 1, 2}));
    EXPECT_EQ(ClaimDaily(false, false, 3, from, 9), (std::vector{1, 2, 3}));
}

}  // namespace
