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
    const bool typing = TextField::IsAnyFocused(), typed = typing || wasTyping_;
    wasTyping_ = typing;
    const Vec2 middle = ScreenArea(object).Center();
    Component* button = FindTouchedWidget(Touches::FindObjectAt(middle));
    if (!button || button->object != object) {
        visibleSeconds_ = 0;
        return;
    }
    visibleSeconds_ += Time::RealDelta();
    if (typed || visibleSeconds_ < minVisibleSeconds || !Input::IsKeyPressed(Input::Return)) return;
    const Ref<Component> pressed = button;
    auto* target = dynamic_cast<Touchable*>(button);
    target->TouchDown(middle);
    target->TouchBeforeClick();
    target->TouchUp(middle);
    if (pressed && pressed->IsRunning()) target->TouchClick();
}
