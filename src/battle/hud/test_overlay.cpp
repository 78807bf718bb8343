/*
 * Creates its lines when they are first shown and afterwards only switches them on and off. Step
 * must run in every frame, even while they are hidden, because it also counts the battle's
 * seconds.
 */
#include "battle/hud/test_overlay.h"

#include "combat/damage_meter.h"
#include "core/format_string.h"
#include "engine/scene/object.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

Label& TestOverlay::Line(const char* name) const {
    return *lines_->Child(name)->Get<Label>();
}

void TestOverlay::Show(bool on) {
    meter_.on = on;
    if (on && !lines_) lines_ = ScreenFile::Make("TestOverlay", &layer_);
    if (lines_) lines_->SetActive(on);
}

void TestOverlay::Step(float realDt) {
    if ((second_ += realDt) >= 1) {
        // Keeps the remainder, so that the count doesn't drift: 1.02 leaves 0.02.
        second_ -= 1;
        ++seconds_;
        meter_.SecondPassed();
    }
    // The frame rate below divides by realDt.
    if (!meter_.on || !lines_ || realDt <= 0) return;
    Line("frames").SetText(FormatString::StringFormat("{0:N1} FPS ({1:N1}ms)", 1 / realDt, realDt * 1000));
    Line("time").SetText(FormatString::TextTime(seconds_));
    Line("blows").SetText(FormatString::TextBigNumber(meter_.BlowsPerSecond()));
}
