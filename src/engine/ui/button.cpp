#include "engine/ui/widgets.h"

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
    if (told_ && onDown) onDown();
}

void Button::TouchDrag(Vec2, Vec2 moved) {
    if (interactable_ && onDrag) onDrag(moved);
}

void Button::TouchUp(Vec2) {
    Press(false);
    if (std::exchange(told_, false) && onUp) onUp();
}

void Button::TouchClick() {
    if (interactable_ && onClick) onClick();
}

void Button::Created() {
    OwnFace();
    Refresh();
}

void Button::Hidden() {
    Touches::Release(this);
}
