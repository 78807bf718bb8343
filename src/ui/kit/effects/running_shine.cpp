/*
 * Derives the light's place from the common real-time clock and keeps no timer of its own.
 */
#include "ui/kit/effects/running_shine.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(RunningShine)

namespace {

constexpr double CrossingSeconds = 0.65, PauseSeconds = 3;

}  // namespace

void RunningShine::Bind(Binder& bind) {
    bind.Part("", shine_);
}

void RunningShine::Frame() {
    const double elapsed = std::fmod(Time::RealSeconds(), CrossingSeconds + PauseSeconds);
    // Progress rises to 1 in the first 0.65 seconds of each 3.65 and stays there during the pause:
    // 0.325 gives 0.5.
    shine_->progress = float(std::min(elapsed / CrossingSeconds, 1.));
}
