#include "engine/frame_pacer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double LongestFrame = 0.25;  // after a longer hitch the game goes on from where it was
constexpr double CatchingUp = 0.03;    // the share of a small lag that one frame makes good
// Displays tell their rate in whole numbers. Frames are due a little early, so that they never miss a beat.
constexpr double Haste = 0.995;

}  // namespace

void FramePacer::SetRates(int framesASecond, int displayBeatsASecond) {
    beat_ = 1. / displayBeatsASecond;
    period_ = beat_ * std::max(1., std::floor(double(displayBeatsASecond) / framesASecond + 0.1));
}

void FramePacer::Restart(double now) {
    played_ = due_ = now;
}

// A frame begins a little early or late, but is seen on the beat: only a missed beat makes it longer.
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
