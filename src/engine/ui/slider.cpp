#include "engine/ui/widgets.h"

Object* Slider::FindPart(std::string_view name, Ref<Object>& cached) const {
    if (!cached) cached = object->FindDeep(name);
    return cached.Get();
}

void Slider::Created() {
    Refresh();
}

void Slider::Set(float value, bool notify) {
    value = std::clamp(wholeNumbersOnly ? std::round(value) : value, std::min(minValue, maxValue),
                       std::max(minValue, maxValue));
    if (value == value_) return;
    value_ = value;
    Refresh();
    if (notify && onChange) onChange(value_);
}

void Slider::Refresh() {
    if (!object) return;
    const float span = maxValue - minValue;
    const float fraction = span != 0 ? std::clamp((value_ - minValue) / span, 0.f, 1.f) : 0;
    // A picture with a fill direction is cut off at the value. Any other is stretched up to the value, but is
    // never narrower than it is high, as its round ends would be squeezed.
    if (Object* fill = FindPart("fill", fill_)) {
        auto* image = fill->Get<Image>();
        if (image && image->fill != Image::Fill::None) {
            image->fillFraction = fraction;
        } else {
            const Rect area = fill->Parent()->LocalRect();
            const float minFraction = area.width > 0 ? std::min(area.height / area.width, 1.f) : 0;
            fill->SetActive(fraction > 0);
            Placement placement = fill->GetPlacement();
            placement.anchorMax.x = std::max(fraction, minFraction);
            fill->SetPlacement(placement);
        }
    }
    if (Object* handle = FindPart("handle", handle_)) {
        Placement placement = handle->GetPlacement();
        placement.anchorMin.x = placement.anchorMax.x = fraction;
        handle->SetPlacement(placement);
    }
}

void Slider::TouchDown(Vec2 screen) {
    held_ = true;
    gripOffset_ = 0;
    if (const Object* handle = FindPart("handle", handle_)) {
        const Vec2 finger = handle->WorldMatrix().Inverse() * screen;
        const Rect area = handle->LocalRect();
        if (area.Contains(finger))
            gripOffset_ = finger.x - area.Center().x;
        else if (handleOnly)
            held_ = false;
    }
    if (!held_) return;
    if (gripOffset_ == 0) SetFromTouch(screen);  // A touch beside the handle moves it there.
    if (onDown) onDown();
}

void Slider::TouchDrag(Vec2 screen, Vec2) {
    if (held_) SetFromTouch(screen);
}

void Slider::TouchUp(Vec2) {
    const bool wasHeld = held_;
    held_ = false;
    if (wasHeld && onUp) onUp();
}

// The handle moves in its parent's rectangle. Without a handle, the slider's own rectangle counts.
void Slider::SetFromTouch(Vec2 screen) {
    const Object* handle = FindPart("handle", handle_);
    const Object* track = handle ? handle->Parent() : object;
    const Rect area = track->LocalRect();
    if (area.width <= 0) return;
    const float x = (track->WorldMatrix().Inverse() * screen).x - gripOffset_;
    Set(minValue + (maxValue - minValue) * std::clamp((x - area.x) / area.width, 0.f, 1.f));
}
