/*
 * Chooses the loop's frame rate: 10 while a hold from KeepLowest exists, whatever the settings
 * say, otherwise 30 for low graphics or 60.
 */
#include "session/services/frame_rate.h"

#include "core/preferences.h"
#include "engine/game_loop.h"

namespace {

constexpr int Full = 60, Low = 30, Lowest = 10;

Holds lowestHolds(FrameRate::Apply);

}  // namespace

void FrameRate::Apply() {
    GameLoop::SetFrameRate(lowestHolds.IsHeld()                     ? Lowest
                           : Preferences::IsOn(Switch::LowGraphics) ? Low
                                                                    : Full);
}

Hold FrameRate::KeepLowest() {
    Hold lowest = lowestHolds.Acquire();
    Apply();
    return lowest;
}
