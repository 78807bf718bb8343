#include "engine/scene/world.h"
#include "engine/ui/scroll.h"

namespace {

constexpr float Friction = 0.135f;   // 0 to 1
constexpr float Brake = 12;          // Higher values stop it sooner past its ends.
constexpr float SpringTime = 0.07f;  // Seconds until most of an overshoot is gone.
constexpr float Slowest = 15;        // Points a second.
constexpr float Resistance = 0.45f;  // Fraction of a drag that the content follows past its ends.
constexpr float Notch = 100;
constexpr float WheelTime = 0.06f;  // Seconds until most of a notch is scrolled.

// Moves a released content along one axis, and back from past its ends.
void Glide(float& offset, float& speed, float range, float seconds) {
    offset += speed * seconds;
    speed *= std::pow(Friction, seconds);
    if (std::abs(speed) < Slowest) speed = 0;
    const float end = std::clamp(offset, 0.f, range);
    if (offset == end) return;
    speed *= std::exp(-Brake * seconds);
    if (speed * (offset - end) < 0) speed = 0;
    offset = end + (offset - end) * std::exp(-seconds / SpringTime);
    if (std::abs(offset - end) < 0.5f && std::abs(speed) < Slowest) offset = end, speed = 0;
}

}  // namespace

Object* ScrollView::Content() const {
    if (!content_) content_ = object->Child("content");
    return content_.Get();
}

// Anchors the content at its upper left corner, so that it doesn't move when its size changes.
void ScrollView::SetContent(Object* content) {
    content_ = content;
    if (!content) return;
    Placement& rectangle = content->Rectangle();
    if (horizontal) rectangle.anchorMin.x = rectangle.anchorMax.x = rectangle.pivot.x = 0;
    if (vertical) rectangle.anchorMin.y = rectangle.anchorMax.y = rectangle.pivot.y = 1;
    content->Placed();
    Place(offset_);
}

void ScrollView::Created() {
    SetContent(Content());
    RefreshBar();
}

Vec2 ScrollView::Range() const {
    const Object* content = Content();
    if (!content) return {};
    const Rect window = object->LocalRect(), inner = content->LocalRect();
    return {horizontal ? std::max(0.f, inner.width - window.width) : 0,
            vertical ? std::max(0.f, inner.height - window.height) : 0};
}

Vec2 ScrollView::Position() const {
    const Vec2 range = Range();
    return {range.x > 0 ? offset_.x / range.x : 0, range.y > 0 ? 1 - offset_.y / range.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
    const Vec2 range = Range();
    SetOffset({position.x * range.x, (1 - position.y) * range.y});
}

void ScrollView::SetOffset(Vec2 offset) {
    const Vec2 range = Range();
    Place({std::clamp(offset.x, 0.f, range.x), std::clamp(offset.y, 0.f, range.y)});
}

void ScrollView::Place(Vec2 offset) {
    const bool moved = offset != offset_;
    offset_ = offset;
    placedRange_ = Range();
    if (Object* content = Content()) {
        const Placement& rectangle = content->Rectangle();
        content->SetAnchored(
            {horizontal ? -offset.x : rectangle.position.x, vertical ? offset.y : rectangle.position.y});
    }
    RefreshBar();
    if (moved && onScroll) onScroll(Position());
}

// The handle covers the same fraction of the bar as the view shows of the content.
void ScrollView::RefreshBar() {
    const Object* bar = object->Child("bar");
    Object* handle = bar ? bar->Child("handle") : nullptr;
    if (!handle) return;
    const Vec2 range = Range();
    const float viewLength = vertical ? object->LocalRect().height : object->LocalRect().width;
    const float maxOffset = vertical ? range.y : range.x, offset = vertical ? offset_.y : offset_.x;
    handle->SetActive(maxOffset > 0);
    if (maxOffset <= 0) return;
    const float fraction = std::max(0.08f, viewLength / (viewLength + maxOffset));
    const float start = std::clamp(offset / maxOffset, 0.f, 1.f) * (1 - fraction);
    Placement& rectangle = handle->Rectangle();
    if (vertical) {
        rectangle.anchorMin.y = 1 - start - fraction;
        rectangle.anchorMax.y = 1 - start;
    } else {
        rectangle.anchorMin.x = start;
        rectangle.anchorMax.x = start + fraction;
    }
    handle->Placed();
}

Rect ScrollView::Window() const {
    const Rect area = object->LocalRect();
    return {area.x + edge, area.y + edge, area.width - 2 * edge, area.height - 2 * edge};
}

bool ScrollView::Begin(Painter& painter) {
    painter.PushClip(object->World(), Window());
    return true;
}

void ScrollView::End(Painter& painter) {
    painter.PopClip();
}

bool ScrollView::LetsTouch(Vec2 screen) const {
    return Window().Contains(object->World().Inverse() * screen);
}

bool ScrollView::WantsDrag(Vec2 moved) const {
    const Vec2 range = Range();
    const bool sideways = std::abs(moved.x) > std::abs(moved.y);
    return moved != Vec2{} && (sideways ? range.x : range.y) > 0;
}

bool ScrollView::TurnWheel(Vec2 notches) {
    const Vec2 range = Range();
    if (!Running() || held_) return false;
    if (range.y <= 0) notches = {notches.x - notches.y, 0};
    const Vec2 from = offset_ + wheeled_, to = from + Vec2{notches.x, -notches.y} * Notch;
    const Vec2 end{std::clamp(to.x, 0.f, range.x), std::clamp(to.y, 0.f, range.y)};
    if ((end - from).Squared() < 1) return false;
    wheeled_ = end - offset_;
    speed_ = {};
    return true;
}

void ScrollView::TouchDown(Vec2) {
    held_ = true;
    speed_ = moved_ = wheeled_ = {};
}

void ScrollView::TouchDrag(Vec2 screen, Vec2 moved) {
    const bool begins = !dragging_;
    dragging_ = true;
    if (begins && onDragging) onDragging(true);
    // Converted to the view's own points, as it may be scaled.
    const Matrix inverse = object->World().Inverse();
    const Vec2 step = inverse * screen - inverse * (screen - moved), range = Range();
    const auto follow = [](float offset, float distance, float range) {
        if (range <= 0) return offset;
        const bool isPastEnd = offset + distance < 0 || offset + distance > range;
        return offset + (isPastEnd ? distance * Resistance : distance);
    };
    const Vec2 before = offset_;
    Place({follow(offset_.x, -step.x, range.x), follow(offset_.y, step.y, range.y)});
    moved_ += offset_ - before;
}

void ScrollView::TouchUp(Vec2) {
    held_ = false;
    if (!inertia) speed_ = {};
    const bool ends = dragging_;
    dragging_ = false;
    if (ends && onDragging) onDragging(false);
}

void ScrollView::Hidden() {
    Touches::Release(this);
    speed_ = wheeled_ = {};
    SetOffset(offset_);
}

void ScrollView::LateFrame() {
    const Vec2 range = Range();
    const float seconds = Time::Unscaled();
    if (held_) {
        if (seconds > 0) {
            speed_ = Lerp(speed_, moved_ / seconds, std::min(1.f, seconds * 25));
            moved_ = {};
        }
        return;
    }
    if (wheeled_ != Vec2{}) {
        const Vec2 step = wheeled_.Squared() < 1 ? wheeled_ : wheeled_ * (1 - std::exp(-seconds / WheelTime));
        wheeled_ -= step;
        return Place(offset_ + step);
    }
    const bool inside = offset_.x >= 0 && offset_.x <= range.x && offset_.y >= 0 && offset_.y <= range.y;
    if (inside && speed_ == Vec2{}) {
        if (range != placedRange_) Place(offset_);
        return;
    }
    Vec2 offset = offset_;
    Glide(offset.x, speed_.x, range.x, seconds);
    Glide(offset.y, speed_.y, range.y, seconds);
    Place(offset);
}
