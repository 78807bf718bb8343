#include "ui/kit/widgets/return_key.h"

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(ReturnKey)

void ReturnKey::Frame() {
    constexpr float minVisibleSeconds = 0.5f;
    // `typed` is true also if this key stroke has just ended the typing, after which no field has the focus.
    const bool typing = TextField::Typing(), typed = typing || typing_;
    typing_ = typing;
    const Vec2 middle = ScreenArea(object).Center();
    Component* button = TakerOf(Touches::Under(middle));
    if (!button || button->object != object) {
        seen_ = 0;
        return;
    }
    seen_ += Time::Unscaled();
    if (typed || seen_ < minVisibleSeconds || !Input::KeyPressed(Input::Return)) return;
    const Ref<Component> pressed = button;
    auto* target = dynamic_cast<Touchable*>(button);
    target->TouchDown(middle);
    target->TouchTapped();
    target->TouchUp(middle);
    if (pressed && pressed->Running()) target->TouchClick();
}
