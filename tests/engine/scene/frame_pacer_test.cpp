/*
 * Runs FramePacer against simulated displays and checks how evenly frames appear and how much game
 * time they get. A frame calls BeginFrame, waits at least until EarliestShowTime, and then reports
 * the moment at which it was shown.
 */
#include "engine/frame_pacer.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/random.h"

namespace {

TEST(FramePacer, ShowsEvenFramesOnEveryDisplay) {
    // On a display that is waited for, the expected rate is its refresh rate divided by a whole
    // number: with a target of 60, 144 becomes 144 / 2 = 72, and 90 stays 90 / 1.
    const struct {
        int targetRate, reportedRefreshRate;
        double refreshRate;  // The display's real one, or 0 if frames don't wait for the display.
        double expectedFrameRate;
    } cases[] = {{60, 60, 59.94, 59.94}, {60, 60, 60.2, 60.2}, {30, 60, 60, 30}, {60, 120, 120, 60},
                 {60, 144, 144, 72},     {60, 90, 90, 90},     {10, 60, 60, 10}, {60, 60, 0, 60}};
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.targetRate << " on " << c.refreshRate);
        Random random(1);
        FramePacer pacer;
        pacer.SetRates(c.targetRate, c.reportedRefreshRate);
        pacer.Restart(0);
        double now = 0, gameTime = 0, frameStart = 0;
        for (int frame = 0; frame < 3000; ++frame) {
            frameStart = now + random.Float(0.f, 0.001f);
            const double seconds = pacer.BeginFrame(frameStart), before = now;
            gameTime += seconds;
            now = std::max(frameStart + random.Float(0.f, 0.004f), pacer.EarliestShowTime());
            // The picture appears at the next refresh: at 60 Hz, 0.018 s is 1.08 refreshes, so it
            // is shown at 2 / 60 s.
            if (c.refreshRate > 0) now = std::ceil(now * c.refreshRate) / c.refreshRate;
            pacer.OnFrameShown(now);
            if (frame < 20) continue;  // The first frames may be shorter.
            ASSERT_NEAR(now - before, 1 / c.expectedFrameRate, 0.011 / c.expectedFrameRate) << frame;
            if (c.refreshRate > 0) {
                ASSERT_NEAR(seconds, 1 / c.expectedFrameRate, 0.0002) << frame;
            }
        }
        // Small errors must not add up: 0.0002 s in each of 3000 frames would make 0.6 s.
        EXPECT_NEAR(gameTime, frameStart, 0.01);
    }
}

TEST(FramePacer, AMissedFrameIsCaughtUpButALongHitchIsNot) {
    FramePacer pacer;
    pacer.Restart(0);
    EXPECT_DOUBLE_EQ(pacer.BeginFrame(2 / 60.), 2 / 60.);
    EXPECT_DOUBLE_EQ(pacer.BeginFrame(5), 0.25) << "no frame gets more game time than this";
}

}  // namespace
