#include "session/services/frame_rate.h"

#include "core/preferences.h"
#include "engine/game_loop.h"

namespace {

constexpr int Full = 60, Low = 30, Lowest = 10;

int drowsy = 0;

}  // namespace

void FrameRate::Apply() {
    GameLoop::SetRate(drowsy > 0 ? Lowest : Preferences::On(Switch::LowGraphics) ? Low : Full);
}

FrameRate::Drowsy::Drowsy() {
    ++drowsy;
    Apply();
}

FrameRate::Drowsy::~Drowsy() {
    --drowsy;
    Apply();
}
