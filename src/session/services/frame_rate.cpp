#include "session/services/frame_rate.h"

#include "core/preferences.h"
#include "engine/game_loop.h"

namespace {

constexpr int Full = 60, Low = 30, Lowest = 10;

Holds lowestHolds(FrameRate::Apply);

}  // namespace

void FrameRate::Apply() {
    GameLoop::SetRate(lowestHolds.Any() ? Lowest : Preferences::On(Switch::LowGraphics) ? Low : Full);
}

Hold FrameRate::KeepLowest() {
    Hold lowest = lowestHolds.Take();
    Apply();
    return lowest;
}
