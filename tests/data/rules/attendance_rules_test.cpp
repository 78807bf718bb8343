/*
 * Plays through several days of claims on attendance boards and compares the day numbers.
 * ClaimDaily repeats the order that the rules expect: bring the state up to date, ask whether a
 * claim is possible, then raise the day and store the time.
 */
#include "data/rules/attendance_rules.h"

#include <gtest/gtest.h>

#include "data/rules/game_calendar.h"

namespace {

struct Board {
    bool repeats = false, isMonthly = false;
    int gifts = 0;
};

// Tries to claim a gift every day, an hour earlier each time. Returns the numbers of the claimed gifts.
std::vector<int> ClaimDaily(const Board& kind, DateTime from, int days) {
    cAttend play;
    std::vector<int> claimed;
    // Steps of 23 hours show that game days count, not 24 hours since the last claim. From 9:00,
    // the ninth try is at 1:00; a tenth would fall into the same game day.
    for (DateTime now = from; days-- > 0; now = now.AddHours(23)) {
        const DateTime end = kind.isMonthly ? GameCalendar::MonthStart(now, 1) : DateTime(2099, 12, 31);
        const dAttend board{
            .isRepeat = kind.repeats, .rewards = std::vector<AttendReward>(size_t(kind.gifts)), .endAt = end};
        play = AttendanceRules::CurrentState(board, play, now);
        if (!AttendanceRules::CanClaim(board, play, now)) continue;
        claimed.push_back(++play.day);
        play.attendAt = now;
        // From 9:00 this reaches 0:54, just before the new day.
        EXPECT_FALSE(AttendanceRules::CanClaim(board, play, now.AddHours(15.9)));  // Days begin at 1:00.
        EXPECT_EQ(AttendanceRules::CurrentState(board, play, now).day, play.day)
            << "a full board stays until tomorrow";
    }
    return claimed;
}

TEST(AttendanceRules, RepeatingBoardsStartOverWhenFullAndMonthlyOnesEachMonth) {
    const DateTime from(2026, 1, 28, 9);
    EXPECT_EQ(ClaimDaily({.repeats = true, .gifts = 3}, from, 7), (std::vector{1, 2, 3, 1, 2, 3, 1}));
    EXPECT_EQ(ClaimDaily({.isMonthly = true, .gifts = 3}, from, 9), (std::vector{1, 2, 3, 1, 2, 3}))
        << "January has four days left";
    EXPECT_EQ(ClaimDaily({.isMonthly = true, .gifts = 10}, from, 6), (std::vector{1, 2, 3, 4, 1, 2}));
    EXPECT_EQ(ClaimDaily({.gifts = 3}, from, 9), (std::vector{1, 2, 3}));
}

}  // namespace
