/*
 * Redraws the remaining time once a second and swings the clock in a looping tween. Show sets the
 * end and may hide the object. Shown starts the tween and the routine, and Hidden stops both and
 * sets the clock upright.
 */
#include "ui/kit/widgets/countdown.h"

#include <cmath>
#include <numbers>

#include "core/format_string.h"
#include "core/time_utils.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Countdown)

namespace {

constexpr int NeverYear = 2099;
// The clock begins to shake every RoundSeconds, and stops after ShakeSeconds.
constexpr float RoundSeconds = 2.3f, ShakeSeconds = 0.8f, SwingSeconds = 0.2f;
constexpr float MaxDegrees = 5;

// In 0.8 s the sine completes four swings of 0.2 s and is back at zero, so the clock comes to rest
// without a jump.
float AngleAt(float seconds) {
    return seconds < ShakeSeconds
               ? -MaxDegrees * std::sin(2 * std::numbers::pi_v<float> * seconds / SwingSeconds)
               : 0;
}

}  // namespace

void Countdown::Bind(Binder& bind) {
    bind.Part("time", time_);
    bind.Part("clock", clock_);
}

void Countdown::Show(DateTime end) {
    end_ = end;
    object->SetActive(end.Year() < NeverYear);
    Draw();
}

void Countdown::Draw() {
    time_->SetText(FormatString::TextTimeLeftExact(end_));
}

void Countdown::Shown() {
    Draw();
    const auto shake = [clock = clock_](float progress) {
        clock->SetRotation(AngleAt(progress * RoundSeconds));
    };
    Tween::Run(clock_, RoundSeconds, shake).Loop().UseRealTime();
    routine_ = Run();
}

void Countdown::Hidden() {
    routine_.Stop();
    Tween::KillAll(clock_);
    clock_->SetRotation(0);
}

Routine Countdown::Run() {
    for (;;) {
        // Taken before the wait, so onEnd is called only when the end passes during this second.
        // An end that was already over at the start doesn't call it.
        const bool wasRunning = end_ > TimeUtils::Now();
        co_await RealSeconds(1);
        Draw();
        if (wasRunning && end_ <= TimeUtils::Now() && onEnd) onEnd();
    }
}
