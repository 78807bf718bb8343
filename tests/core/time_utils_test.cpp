#include "core/time_utils.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace {

class TimeUtilsTest : public testing::Test {
protected:
    void SetUp() override {
        days = 0;
        TimeUtils::OnNewDay([this] { days++; });
    }
    void TearDown() override {
        TimeUtils::OnNewDay({});
        Clock::UseDevice();
    }
    void Start(DateTime device, DateTime server, int delay = 0) {
        Clock::UseVirtual(device);
        TimeUtils::NextDayRandDelay = delay;
        TimeUtils::SetNetworkTime(server, false);
    }
    void Live(int seconds) {
        for (int i = 0; i < seconds; i++) {
            Clock::Advance(1);
            TimeUtils::AddNowSec1();
        }
    }
    int days = 0;
};

TEST_F(TimeUtilsTest, Boundaries) {
    struct Case {
        DateTime now, day, week, month;
    };
    const Case cases[] = {
        // A Tuesday.
        {{2024, 3, 5, 10}, {2024, 3, 6, 1, 0, 7}, {2024, 3, 11, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
        // Monday before and after the change.
        {{2024, 3, 11, 0, 30}, {2024, 3, 11, 1, 0, 7}, {2024, 3, 11, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
        {{2024, 3, 11, 1, 0, 0}, {2024, 3, 12, 1, 0, 7}, {2024, 3, 18, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
        {{2024, 12, 31, 0, 30}, {2024, 12, 31, 1, 0, 7}, {2025, 1, 6, 1, 0, 7}, {2025, 1, 1, 1, 0, 7}},
        // Still the old month until one o'clock.
        {{2024, 4, 1, 0, 59, 59}, {2024, 4, 1, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}, {2024, 4, 1, 1, 0, 7}},
    };
    for (auto& [now, day, week, month] : cases) {
        Start(now, now, 7);
        EXPECT_EQ(TimeUtils::NextDay().ToString(), day.ToString()) << now.ToString();
        EXPECT_EQ(TimeUtils::NextWeek().ToString(), week.ToString()) << now.ToString();
        EXPECT_EQ(TimeUtils::NextSeason(), week.AddHours(-10));
        EXPECT_EQ(TimeUtils::NextMonth().ToString(), month.ToString()) << now.ToString();
        EXPECT_EQ(TimeUtils::Today(), day.AddDays(-1));
        EXPECT_EQ(TimeUtils::NextDaySec, (day - now).WholeSeconds());
    }
}

TEST_F(TimeUtilsTest, ADayBeginsOnceWhateverTheClocksSay) {
    const DateTime eve(2024, 3, 5, 0, 59, 50);
    struct Case {
        const char* name;
        double deviceAhead, fraction;
        int delay;
    };
    for (auto& [name, ahead, fraction, delay] :
         {Case{"same time", 0, 0, 7}, Case{"device behind", -300, 0, 0}, Case{"device ahead", 5, 0, 3},
          Case{"parts of a second", 0, 0.5, 0}, Case{"device behind by little", -0.7, 0.3, 0}}) {
        days = 0;
        const DateTime server = eve.AddSeconds(fraction);
        Start(server.AddSeconds(ahead), server, delay);
        Live(1000);
        EXPECT_EQ(days, 1) << name;
        EXPECT_EQ(TimeUtils::Today(), DateTime(2024, 3, 5, 1).AddSeconds(delay)) << name;
        EXPECT_GT(TimeUtils::NextDaySec, 80000) << name;
    }
}

TEST_F(TimeUtilsTest, TheLastSecondOfADay) {
    Start({2024, 3, 5, 0, 59, 58}, {2024, 3, 5, 0, 59, 58});
    Live(1);
    EXPECT_EQ(days, 0);
    Live(1);
    EXPECT_EQ(days, 1);
}

TEST_F(TimeUtilsTest, StallsAndPausesAreCaughtUp) {
    Start({2024, 3, 5, 0, 59, 58}, {2024, 3, 5, 0, 59, 58});
    Clock::Advance(5);
    TimeUtils::AddNowSec(5);
    EXPECT_EQ(TimeUtils::Now(), DateTime(2024, 3, 5, 1, 0, 3));
    EXPECT_EQ(days, 1);

    TimeUtils::SaveDeviceTime();
    Clock::Advance(3 * 86400);
    EXPECT_EQ(TimeUtils::ReCalcNow(), 3 * 86400);
    EXPECT_EQ(TimeUtils::Now(), DateTime(2024, 3, 8, 1, 0, 3));
    EXPECT_EQ(days, 2);

    // The device's clock was set back meanwhile.
    const int left = TimeUtils::NextDaySec;
    Clock::UseVirtual(DateTime(2024, 3, 7));
    EXPECT_LT(TimeUtils::ReCalcNow(), 0);
    EXPECT_EQ(TimeUtils::serverNow, DateTime(2024, 3, 8, 1, 0, 3));
    EXPECT_EQ(TimeUtils::NextDaySec, left);

    TimeUtils::SetNetworkTime(DateTime::Min(), true);  // an answer without a time
    EXPECT_EQ(TimeUtils::serverNow, DateTime(2024, 3, 8, 1, 0, 3));
}

}  // namespace
