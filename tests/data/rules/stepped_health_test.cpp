// A boss has several steps of health, one after another.

#include "data/rules/stepped_health.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

TEST(SteppedHealthTest, DamageBreaksOneStepAfterAnother) {
    SteppedHealth hp({100, 200, 300});  // The last value repeats: 100, 200, 300, 300 …
    struct Case {
        BigInt damage;
        bool breaksStep;
        int step, remaining;
    };
    // The cases share one object, so their order matters. After 40 and 60 the first step is gone.
    // The next 250 takes the 200 of step 1 and 50 of step 2, which leaves 250. Later, 290 finishes
    // step 3 and 300 * 1000 breaks a thousand more, which gives 1004.
    for (const auto& [damage, breaksStep, step, remaining] :
         {Case{40, false, 0, 60}, Case{60, true, 1, 200}, Case{250, true, 2, 250}, Case{250, true, 3, 300},
          Case{10, false, 3, 290}, Case{300 * 1000 + 290, true, 1004, 300}, Case{299, false, 1004, 1},
          Case{1, true, 1005, 300}}) {
        EXPECT_EQ(hp.ApplyHit(damage), breaksStep) << damage.ToString();
        EXPECT_EQ(hp.BrokenSteps(), step) << damage.ToString();
        EXPECT_EQ(hp.Remaining(), remaining) << damage.ToString();
    }
    // The row stays at the last one given, while the count of broken steps goes on.
    EXPECT_EQ(hp.RowIndex(), 2);
}

TEST(SteppedHealthTest, TheNumberOfBrokenStepsStopsAtTheLargestInt) {
    SteppedHealth hp({0, 0});  // A step without health counts as one point.
    // At one point a step this would break 10^60 steps, far beyond an int. The hit after it shows
    // that the capped count doesn't wrap round.
    hp.ApplyHit(BigInt::PowerOfTen(60));
    EXPECT_EQ(hp.BrokenSteps(), std::numeric_limits<int>::max());
    hp.ApplyHit(5);
    EXPECT_EQ(hp.BrokenSteps(), std::numeric_limits<int>::max());
}

}  // namespace
