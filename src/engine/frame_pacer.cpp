#include "engine/frame_pacer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double MaxFrameSeconds = 0.25;  // The game skips the rest of a longer pause.
constexpr double CatchUpFraction = 0.03;  // The fraction of a small lag that one frame makes up.
// Displays report a rounded refresh rate. Frames are due slightly early, so that they never miss a refresh.
constexpr double EarlyFactor = 0.995;

}  // namespace

void FramePacer::SetRates(int framesPerSecond, int displayRate) {
    refreshInterval_ = 1. / displayRate;
    // The 0.1 lets a display of 59 Hz show 29.5 frames per second when 30 are wanted, instead of 59.
    frameInterval_ = refreshInterval_ * std::max(1., std::floor(double(displayRate) / framesPerSecond + 0.1));
}

void FramePacer::Restart(double now) {
    gameTime_ = nextFrameTime_ = now;
}

// All frames have almost the same length, even if they begin slightly early or late, because the display
// shows them at a refresh. Only a missed refresh makes a frame much longer.
double FramePacer::BeginFrame(double now) {
    gameTime_ = std::max(gameTime_, now - MaxFrameSeconds);
    const double lag = now - gameTime_ - frameInterval_;
    const double seconds =
        std::max(0., frameInterval_ + (std::abs(lag) < refreshInterval_ / 2 ? lag * CatchUpFraction : lag));
    gameTime_ += seconds;
    return seconds;
}

void FramePacer::OnFrameShown(double now) {
    nextFrameTime_ = std::max(nextFrameTime_, now) + frameInterval_ * EarlyFactor;
}
