/*
 * Turns a drag into a direction: the touch sets the origin, each drag measures from there, and
 * Frame hands on the last direction until the finger is lifted.
 */
#include "ui/kit/widgets/touch_stick.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"

void TouchStick::Bind(Binder& bind) {
    bind.Part("base", base_);
    bind.Part("stick", knob_);
    bind.Event("move", onMove_);
}

void TouchStick::Show(bool shown) {
    base_->SetActive(shown);
    knob_->SetActive(shown);
}

void TouchStick::TouchDown(Vec2 screen) {
    held_ = true;
    origin_ = Canvas::FromScreen(screen, object);
    base_->SetPosition(origin_);
    knob_->SetPosition(origin_);
}

void TouchStick::TouchDrag(Vec2 screen, Vec2) {
    if (!held_) return;
    constexpr float maxDistance = 82, minDistance = 0.00001f;
    const Vec2 offset = Canvas::FromScreen(screen, object) - origin_;
    // Normalizing needs a length above zero, so a finger at the origin gives {}.
    direction_ = offset.Length() > minDistance ? offset.Normalized() : Vec2{};
    // At an offset of 200 the knob stops at 82 from the origin; a shorter offset is followed
    // exactly.
    knob_->SetPosition(origin_ + direction_ * std::min(maxDistance, offset.Length()));
    if (!dragged_) Show(true);
    dragged_ = true;
}

void TouchStick::TouchUp(Vec2) {
    held_ = dragged_ = false;
    Show(false);
}

void TouchStick::Frame() {
    if (dragged_ && onMove_) onMove_(direction_);
}
