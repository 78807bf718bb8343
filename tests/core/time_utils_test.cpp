#include "core/time_utils.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace {

using namespace TimeUtils;

class TimeUtilsTest : public testing::Test {
protected:
    void TearDown() override {
        Start(Clock::SteadyNow(), Clock::SteadyNow());
        Clock::UseDeviceClock();
    }
    static void Start(DateTime device, DateTime server, int delay = 0) {
        Clock::UseVirtual(device);
        SetDayDelay(delay);
        SetServerTime(server, 0);  // Without tolerance no time of an earlier test remains.
    }
};

TEST_F(TimeUtilsTest, FindsTheNextDayWeekAndMonthAndTheSeasonsEnd) {
    struct Case {
        DateTime now, day, week, month;
    };
    // The server's day begins at 1:00, here with a delay of 7 seconds.
    const Case cases[] = {
        // A Tuesday.
        {{2024, 3, 5, 10}, {2024, 3, 6, 1, 0, 7}, {2024, 3, 11, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
        // A Monday, a second before the new day begins, and when it begins.
        {{2024, 3, 11, 1, 0, 6}, {2024, 3, 11, 1, 0, 7}, {2024, 3, 11, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
        {{2024, 3, 11, 1, 0, 7}, {2024, 3, 12, 1, 0, 7}, {2024, 3, 18, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
        // Half an hour before the last day of a year begins.
        {{2024, 12, 31, 0, 30}, {2024, 12, 31, 1, 0, 7}, {2025, 1, 6, 1, 0, 7}, {2025, 1, 1, 1, 0, 7}},
        // Still the old month until one o'clock.
        {{2024, 4, 1, 0, 59, 59}, {2024, 4, 1, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
    };
    for (auto& [now, day, week, month] : cases)
        for (double deviceAhead : {0., -3., 600., -2. * SecondsPerDay}) {
            SCOPED_TRACE(now.ToString() + ", device ahead by " + std::to_string(deviceAhead) + " s");
            Start(now.AddSeconds(deviceAhead), now, 7);
            EXPECT_EQ(NextDay().ToString(), day.ToString());
            EXPECT_EQ(NextWeek().ToString(), week.ToString());
            EXPECT_EQ(SeasonEnd(), week.AddHours(-10));  // The season ends ten hours before the week does.
            EXPECT_EQ(NextMonth().ToString(), month.ToString());
            EXPECT_EQ(Today(), day.AddDays(-1));
            EXPECT_EQ(TimeToNextDay().WholeSeconds(), (day - now).WholeSeconds());
        }
}

TEST_F(TimeUtilsTest, ASlightlyOldAnswerDoesNotTurnTheClockBack) {
    const DateTime device(2024, 3, 5, 12);
    struct Case {
        double serverTime, tolerance, expected;  // In seconds. The times count from the device's time.
    };
    for (const auto& [serverTime, tolerance, expected] :
         {Case{-0.9, 1, 0}, {-3, 1, -3}, {-3, 60, 0}, {-61, 60, -61}, {0.2, 60, 0.2}}) {
        Start(device, device);
        SetServerTime(device.AddSeconds(serverTime), tolerance);
        EXPECT_EQ(Now(), device.AddSeconds(expected))
            << "server time " << serverTime << " s, tolerance " << tolerance << " s";
    }
}

TEST_F(TimeUtilsTest, TimeGoesOnWhateverTheDevicesClockIsSetTo) {
    const DateTime server(2024, 3, 5, 0, 59, 58);
    Start(server.AddHours(-5), server);
    Clock::Advance(3 * SecondsPerDay);
    Clock::SetVirtualError(-7 * SecondsPerDay);
    SetServerTime(DateTime::Min());  // As if an answer contained no time.
    EXPECT_EQ(Now(), server.AddDays(3));
}

}  // namespace
