#include "engine/ui/scroll.h"
#include "engine/ui/widgets.h"

namespace {

constexpr float ScrollDoubt = 0.2f;  // seconds in which a finger on a list shows whether it scrolls
constexpr float Quickening = 0.9f;   // each pause between repeats against the one before

bool CanBeScrolledAway(const Object* object) {
    for (; object; object = object->Parent())
        if (const auto* view = object->Get<ScrollView>(); view && view->Range() != Vec2{}) return true;
    return false;
}

}  // namespace

Button::Face& Button::OwnFace() {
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

// The whole button gives way a little under the finger.
void Button::Press(bool pressed) {
    pressed_ = pressed;
    const bool shrink = pressed && interactable_ && pressedScale != 1 && pressedScale > 0;
    if (shrink != shrunk_) {
        shrunk_ = shrink;
        object->SetScale(shrink ? object->Scale() * pressedScale : object->Scale() / pressedScale);
    }
    Refresh();
}

void Button::TouchDown(Vec2) {
    Press(true);
    told_ = interactable_;
    repeats_ = 0;
    untilRepeat_ = ScrollDoubt;
    if (told_ && onDown) onDown();
    if (onRepeat && !CanBeScrolledAway(object)) Repeat();
}

void Button::TouchHeld(float seconds) {
    untilRepeat_ -= seconds;
    if (untilRepeat_ <= 0) Repeat();
}

void Button::TouchTapped() {
    if (repeats_ == 0) Repeat();
}

// At most once a frame: after a hitch nothing is bought in a burst.
void Button::Repeat() {
    if (!told_ || !onRepeat) return;
    const float pause = pace.slowest * std::pow(Quickening, float(repeats_ - 1));
    untilRepeat_ = repeats_++ == 0 ? pace.wait : std::max(pause, pace.fastest);
    onRepeat();
}

Rect Button::RestingRect() const {
    const Rect area = object->LocalRect();
    const float by = shrunk_ ? 1 / pressedScale : 1;
    return {area.x * by, area.y * by, area.width * by, area.height * by};
}

void Button::TouchDrag(Vec2, Vec2 moved) {
    if (interactable_ && onDrag) onDrag(moved);
}

void Button::TouchUp(Vec2) {
    Press(false);
    const bool told = told_;
    told_ = false;
    if (told && onUp) onUp();
}

void Button::TouchClick() {
    if (!interactable_ && repeats_ > 0) return;  // this very tap has done what can't be done again
    if (const auto& handler = interactable_ ? onClick : onRefused) handler();
}

void Button::Created() {
    OwnFace();
    Refresh();
}

void Button::Hidden() {
    Touches::Release(this);
}
