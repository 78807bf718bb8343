#include "engine/ui/scroll_view.h"
#include "engine/scene/world.h"

namespace {

constexpr float SpeedKeptPerSecond = 0.135f;  // Fraction of a glide's speed that is left after a second.
constexpr float OvershootBraking = 12;        // Higher values stop the content sooner past its ends.
constexpr float SpringTime = 0.07f;           // Seconds until most of an overshoot is gone.
constexpr float MinSpeed = 15;                // Points a second.
constexpr float OvershootDragFactor = 0.45f;  // Fraction of a drag that the content follows past its ends.
constexpr float PointsPerWheelNotch = 100;
constexpr float WheelTime = 0.06f;  // Seconds until most of a notch is scrolled.

// Lets released content glide on along one axis, and brings it back if it has passed an end.
void AdvanceAxis(float& offset, float& speed, float range, float seconds) {
    offset += speed * seconds;
    speed *= std::pow(SpeedKeptPerSecond, seconds);
    if (std::abs(speed) < MinSpeed) speed = 0;
    const float end = std::clamp(offset, 0.f, range);
    if (offset == end) return;
    speed *= std::exp(-OvershootBraking * seconds);
    if (speed * (offset - end) < 0) speed = 0;
    offset = end + (offset - end) * std::exp(-seconds / SpringTime);
    if (std::abs(offset - end) < 0.5f && std::abs(speed) < MinSpeed) offset = end, speed = 0;
}

}  // namespace

Object* ScrollView::Content() const {
    if (!content_) content_ = object->Child("content");
    return content_.Get();
}

// Anchors the content at its left edge if it scrolls sideways, and at its upper edge if it scrolls up and
// down. So it doesn't move when its size changes.
void ScrollView::AnchorContent() {
    Object* content = Content();
    if (!content) return;
    Placement placement = content->GetPlacement();
    if (horizontal) placement.anchorMin.x = placement.anchorMax.x = placement.pivot.x = 0;
    if (vertical) placement.anchorMin.y = placement.anchorMax.y = placement.pivot.y = 1;
    content->SetPlacement(placement);
    ApplyOffset(offset_);
}

void ScrollView::Created() {
    AnchorContent();
    RefreshBar();
}

Vec2 ScrollView::MaxOffset() const {
    const Object* content = Content();
    if (!content) return {};
    const Rect window = object->LocalRect(), inner = content->LocalRect();
    return {horizontal ? std::max(0.f, inner.width - window.width) : 0,
            vertical ? std::max(0.f, inner.height - window.height) : 0};
}

Vec2 ScrollView::ScrollFraction() const {
    const Vec2 range = MaxOffset();
    return {range.x > 0 ? offset_.x / range.x : 0, range.y > 0 ? 1 - offset_.y / range.y : 1};
}

void ScrollView::SetOffset(Vec2 offset) {
    const Vec2 range = MaxOffset();
    ApplyOffset({std::clamp(offset.x, 0.f, range.x), std::clamp(offset.y, 0.f, range.y)});
}

void ScrollView::ApplyOffset(Vec2 offset) {
    const bool moved = offset != offset_;
    offset_ = offset;
    lastMaxOffset_ = MaxOffset();
    if (Object* content = Content()) {
        const Vec2 position = content->AnchoredPosition();
        content->SetAnchoredPosition({horizontal ? -offset.x : position.x, vertical ? offset.y : position.y});
    }
    RefreshBar();
    if (moved && onScroll) onScroll(ScrollFraction());
}

// The handle covers the same fraction of the bar as the view shows of the content.
void ScrollView::RefreshBar() {
    const Object* bar = object->Child("bar");
    Object* handle = bar ? bar->Child("handle") : nullptr;
    if (!handle) return;
    const Vec2 range = MaxOffset();
    const float viewLength = vertical ? object->LocalRect().height : object->LocalRect().width;
    const float maxOffset = vertical ? range.y : range.x, offset = vertical ? offset_.y : offset_.x;
    handle->SetActive(maxOffset > 0);
    if (maxOffset <= 0) return;
    constexpr float minFraction = 0.08f;  // Keeps the handle visible.
    const float fraction = std::max(minFraction, viewLength / (viewLength + maxOffset));
    const float start = std::clamp(offset / maxOffset, 0.f, 1.f) * (1 - fraction);
    Placement placement = handle->GetPlacement();
    if (vertical) {
        placement.anchorMin.y = 1 - start - fraction;
        placement.anchorMax.y = 1 - start;
    } else {
        placement.anchorMin.x = start;
        placement.anchorMax.x = start + fraction;
    }
    handle->SetPlacement(placement);
}

Rect ScrollView::VisibleArea() const {
    const Rect area = object->LocalRect();
    return {area.x + borderWidth, area.y + borderWidth, area.width - 2 * borderWidth,
            area.height - 2 * borderWidth};
}

bool ScrollView::Begin(Painter& painter) {
    painter.PushClip(object->WorldMatrix(), VisibleArea());
    return true;
}

void ScrollView::End(Painter& painter) {
    painter.PopClip();
}

bool ScrollView::AllowsTouch(Vec2 screen) const {
    return VisibleArea().Contains(object->WorldMatrix().Inverse() * screen);
}

bool ScrollView::WantsDrag(Vec2 moved) const {
    const Vec2 range = MaxOffset();
    const bool sideways = std::abs(moved.x) > std::abs(moved.y);
    return moved != Vec2{} && (sideways ? range.x : range.y) > 0;
}

bool ScrollView::ScrollByWheel(Vec2 notches) {
    const Vec2 range = MaxOffset();
    if (!IsRunning() || held_) return false;
    if (range.y <= 0) notches = {notches.x - notches.y, 0};
    const Vec2 from = offset_ + wheelRemaining_,
               to = from + Vec2{notches.x, -notches.y} * PointsPerWheelNotch;
    const Vec2 end{std::clamp(to.x, 0.f, range.x), std::clamp(to.y, 0.f, range.y)};
    if ((end - from).LengthSquared() < 1) return false;
    wheelRemaining_ = end - offset_;
    speed_ = {};
    return true;
}

void ScrollView::TouchDown(Vec2) {
    held_ = true;
    speed_ = draggedSinceFrame_ = wheelRemaining_ = {};
}

void ScrollView::TouchDrag(Vec2 screen, Vec2 moved) {
    // Converts the movement to the view's own points, as the view may be scaled.
    const Matrix inverse = object->WorldMatrix().Inverse();
    const Vec2 step = inverse * screen - inverse * (screen - moved), range = MaxOffset();
    const auto follow = [](float offset, float distance, float range) {
        if (range <= 0) return offset;
        const bool isPastEnd = offset + distance < 0 || offset + distance > range;
        return offset + (isPastEnd ? distance * OvershootDragFactor : distance);
    };
    const Vec2 before = offset_;
    ApplyOffset({follow(offset_.x, -step.x, range.x), follow(offset_.y, step.y, range.y)});
    draggedSinceFrame_ += offset_ - before;
}

void ScrollView::TouchUp(Vec2) {
    held_ = false;
}

void ScrollView::Hidden() {
    Touches::Release(this);
    speed_ = wheelRemaining_ = {};
    SetOffset(offset_);  // Brings back content that is past an end.
}

void ScrollView::LateFrame() {
    const Vec2 range = MaxOffset();
    const float seconds = Time::RealDelta();
    if (held_) {
        if (seconds > 0) {
            // Smooths the speed over about 1/25 of a second.
            speed_ = Lerp(speed_, draggedSinceFrame_ / seconds, std::min(1.f, seconds * 25));
            draggedSinceFrame_ = {};
        }
        return;
    }
    if (wheelRemaining_ != Vec2{}) {
        const Vec2 step = wheelRemaining_.LengthSquared() < 1
                              ? wheelRemaining_
                              : wheelRemaining_ * (1 - std::exp(-seconds / WheelTime));
        wheelRemaining_ -= step;
        return ApplyOffset(offset_ + step);
    }
    const bool inside = offset_.x >= 0 && offset_.x <= range.x && offset_.y >= 0 && offset_.y <= range.y;
    if (inside && speed_ == Vec2{}) {
        if (range != lastMaxOffset_) ApplyOffset(offset_);
        return;
    }
    Vec2 offset = offset_;
    AdvanceAxis(offset.x, speed_.x, range.x, seconds);
    AdvanceAxis(offset.y, speed_.y, range.y, seconds);
    ApplyOffset(offset);
}
