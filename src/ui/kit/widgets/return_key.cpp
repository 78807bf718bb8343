#include "ui/kit/widgets/return_key.h"

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

REGISTER_COMPONENT(ReturnKey)

void ReturnKey::Frame() {
    constexpr float minVisibleSeconds = 0.5f;
    // The key stroke that ends the typing in a field doesn't press the button, although the field has lost
    // the focus by now.
    const bool typing = TextField::IsAnyFocused(), belongsToField = typing || wasTyping_;
    wasTyping_ = typing;
    const Vec2 middle = ScreenArea(object).Center();
    Component* button = FindTouchedWidget(Touches::FindObjectAt(middle));
    if (!button || button->object != object) {
        visibleSeconds_ = 0;
        return;
    }
    visibleSeconds_ += Time::RealDelta();
    if (belongsToField || visibleSeconds_ < minVisibleSeconds || !Input::IsKeyPressed(Input::Return)) return;
    const Ref<Component> pressed = button;
    auto* target = dynamic_cast<Touchable*>(button);
    target->TouchDown(middle);
    target->TouchBeforeClick();
    target->TouchUp(middle);
    if (pressed && pressed->IsRunning()) target->TouchClick();
}
