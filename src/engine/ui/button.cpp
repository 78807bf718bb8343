#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"

namespace {

// A repeating button in a list waits this long before its first call, in case the finger starts to scroll.
constexpr float ScrollDecisionSeconds = 0.2f;
constexpr float IntervalFactor = 0.9f;  // Each interval between repeats is this fraction of the one before.

bool IsInScrollingList(const Object* object) {
    for (; object; object = object->Parent())
        if (const auto* view = object->Get<ScrollView>(); view && view->MaxOffset() != Vec2{}) return true;
    return false;
}

}  // namespace

Button::Face& Button::MainFace() {
    if (faces.empty()) faces.emplace_back();
    if (!faces[0].graphic) faces[0].graphic = object->Get<Graphic>();
    return faces[0];
}

Button::State Button::GetState() const {
    return !interactable_ ? State::Disabled : pressed_ ? State::Pressed : State::Normal;
}

void Button::SetInteractable(bool interactable) {
    if (interactable_ == interactable) return;
    interactable_ = interactable;
    Refresh();
    if (!interactable && onRepeat) Touches::Release(this);
}

void Button::Refresh() {
    const State state = GetState();
    for (Face& face : faces) {
        if (!face.graphic) continue;
        if (face.look == Look::Tint) {
            face.graphic->tint = state == State::Disabled  ? face.disabled
                                 : state == State::Pressed ? face.pressed
                                                           : face.normal;
        } else if (face.look == Look::Sprites) {
            auto* image = dynamic_cast<Image*>(face.graphic);
            if (!image) continue;
            if (!face.normalSprite) face.normalSprite = image->GetSprite();
            const SpriteRef& wanted = state == State::Disabled  ? face.disabledSprite
                                      : state == State::Pressed ? face.pressedSprite
                                                                : face.normalSprite;
            image->SetSprite(wanted ? wanted : face.normalSprite);
        }
    }
}

// Shrinks the whole button a little while it is pressed.
void Button::SetPressed(bool pressed) {
    pressed_ = pressed;
    const bool shrink = pressed && interactable_ && pressedScale != 1 && pressedScale > 0;
    if (shrink != shrunk_) {
        shrunk_ = shrink;
        object->SetScale(shrink ? object->Scale() * pressedScale : object->Scale() / pressedScale);
    }
    Refresh();
}

void Button::TouchDown(Vec2) {
    SetPressed(true);
    wasInteractableOnDown_ = interactable_;
    repeatCount_ = 0;
    secondsUntilRepeat_ = ScrollDecisionSeconds;
    if (wasInteractableOnDown_ && onDown) onDown();
    if (onRepeat && !IsInScrollingList(object)) Repeat();
}

void Button::TouchHeld(float seconds) {
    secondsUntilRepeat_ -= seconds;
    if (secondsUntilRepeat_ <= 0) Repeat();
}

void Button::TouchBeforeClick() {
    if (repeatCount_ == 0) Repeat();  // A short tap in a list ends before the first call is due.
}

// Runs at most once a frame, so that a slow frame doesn't buy several things at once.
void Button::Repeat() {
    if (!wasInteractableOnDown_ || !onRepeat) return;
    const float interval = repeatTiming.maxInterval * std::pow(IntervalFactor, float(repeatCount_ - 1));
    // Subtracts the time that has passed since the call was due, or each interval would last whole frames.
    secondsUntilRepeat_ =
        std::min(secondsUntilRepeat_, 0.f) +
        (repeatCount_ == 0 ? repeatTiming.delay : std::max(interval, repeatTiming.minInterval));
    ++repeatCount_;
    onRepeat();
}

Rect Button::UnpressedRect() const {
    const Rect area = object->LocalRect();
    const float factor = shrunk_ ? 1 / pressedScale : 1;
    return {area.x * factor, area.y * factor, area.width * factor, area.height * factor};
}

void Button::TouchUp(Vec2) {
    SetPressed(false);
    const bool callsOnUp = wasInteractableOnDown_;
    wasInteractableOnDown_ = false;
    if (callsOnUp && onUp) onUp();
}

void Button::TouchClick() {
    if (!interactable_ && repeatCount_ > 0) return;  // A repeat during this tap has disabled the button.
    if (const auto& handler = interactable_ ? onClick : onDisabledClick) handler();
}

void Button::Created() {
    MainFace();
    Refresh();
}

void Button::Hidden() {
    Touches::Release(this);
}
