#include "engine/ui/widgets.h"

Object* Slider::Part(std::string_view name, Ref<Object>& kept) const {
    if (!kept) kept = object->FindDeep(name);
    return kept.Get();
}

void Slider::Created() {
    Refresh();
}

void Slider::Set(float value, bool tell) {
    value =
        std::clamp(whole ? std::round(value) : value, std::min(lowest, highest), std::max(lowest, highest));
    if (value == value_) return;
    value_ = value;
    Refresh();
    if (tell && onChange) onChange(value_);
}

void Slider::Refresh() {
    if (!object) return;
    const float span = highest - lowest;
    const float part = span != 0 ? std::clamp((value_ - lowest) / span, 0.f, 1.f) : 0;
    // A filled picture keeps its shape and is cut. A stretching one ends at the value, but is never narrower
    // than it is high, as its round ends would be squeezed into a scratch.
    if (Object* fill = Part("fill", fill_)) {
        auto* image = fill->Get<Image>();
        if (image && image->fill != Image::Fill::None) {
            image->amount = part;
        } else {
            const Rect area = fill->Parent()->LocalRect();
            const float least = area.width > 0 ? std::min(area.height / area.width, 1.f) : 0;
            fill->SetActive(part > 0);
            fill->Rectangle().anchorMax.x = std::max(part, least);
            fill->Placed();
        }
    }
    if (Object* handle = Part("handle", handle_)) {
        Placement& place = handle->Rectangle();
        place.anchorMin.x = place.anchorMax.x = part;
        handle->Placed();
    }
}

void Slider::TouchDown(Vec2 screen) {
    held_ = true;
    grip_ = 0;
    if (const Object* handle = Part("handle", handle_)) {
        const Vec2 finger = handle->World().Inverse() * screen;
        const Rect area = handle->LocalRect();
        if (area.Contains(finger))
            grip_ = finger.x - area.Center().x;
        else if (handleOnly)
            held_ = false;
    }
    if (!held_) return;
    if (grip_ == 0) Follow(screen);
    if (onDown) onDown();
}

void Slider::TouchDrag(Vec2 screen, Vec2) {
    if (held_) Follow(screen);
}

void Slider::TouchUp(Vec2) {
    const bool wasHeld = held_;
    held_ = false;
    if (wasHeld && onUp) onUp();
}

// The handle runs in its parent's rectangle, or the slider's own.
void Slider::Follow(Vec2 screen) {
    const Object* handle = Part("handle", handle_);
    const Object* track = handle ? handle->Parent() : object;
    const Rect area = track->LocalRect();
    if (area.width <= 0) return;
    const float at = (track->World().Inverse() * screen).x - grip_;
    Set(lowest + (highest - lowest) * std::clamp((at - area.x) / area.width, 0.f, 1.f));
}
