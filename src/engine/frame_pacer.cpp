#include "engine/frame_pacer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double LongestFrame = 0.25;  // After a longer pause the game continues from where it was.
constexpr double CatchingUp = 0.03;    // Fraction of a small lag by which one frame is longer.
// Displays report a rounded refresh rate. Frames are due slightly early, so that they never miss a refresh.
constexpr double Haste = 0.995;

}  // namespace

void FramePacer::SetRates(int framesPerSecond, int displayRate) {
    beat_ = 1. / displayRate;
    period_ = beat_ * std::max(1., std::floor(double(displayRate) / framesPerSecond + 0.1));
}

void FramePacer::Restart(double now) {
    played_ = due_ = now;
}

// All frames have the same length, even if they begin slightly early or late, because the display shows them
// at a refresh. Only a missed refresh makes a frame longer.
double FramePacer::BeginFrame(double now) {
    played_ = std::max(played_, now - LongestFrame);
    const double lag = now - played_ - period_;
    const double seconds = std::max(0., period_ + (std::abs(lag) < beat_ / 2 ? lag * CatchingUp : lag));
    played_ += seconds;
    return seconds;
}

void FramePacer::Shown(double now) {
    due_ = std::max(due_, now) + period_ * Haste;
}
