#include "ui/kit/effects/running_shine.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(RunningShine)

namespace {

constexpr double Crossing = 0.65, Resting = 3;

}  // namespace

void RunningShine::Bind(Binder& bind) {
    bind.Part("", shine_);
}

void RunningShine::Frame() {
    const double elapsed = std::fmod(Time::Real(), Crossing + Resting);
    shine_->factor = float(std::min(elapsed / Crossing, 1.));
}
