#include "engine/ui/double_tap_filter.h"

#include <algorithm>
#include <cstring>

#include "engine/scene/world.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

// Real seconds that a button must have been in sight, and that the finger must have paused.
constexpr double IgnoreSeconds = 0.5, PauseSeconds = 0.33;

// The last tap on a button. Earlier ones don't count: a player who taps elsewhere has looked at the screen
// again.
struct Tap {
    Vec2 position;
    Ref<Button> button;
    std::string appearance;
    double lastSeenAt = -IgnoreSeconds;     // When the button last looked as it did at the tap.
    double lastTouchedAt = -IgnoreSeconds;  // When a finger last came down there.

    bool IsNear(Vec2 screen) const {
        const Vec2 offset = screen - position;
        return std::max(std::abs(offset.x), std::abs(offset.y)) < Touches::FingertipSize / 2;
    }
    // Returns true also if nothing can be tapped there, for example below the input cover or during an
    // animation, or if the button is still pressed, which may change its picture.
    bool IsStillSeen() const {
        const Component* widget = FindTouchedWidget(Touches::FindObjectAt(position));
        if (!widget) return true;
        if (!button || widget != button.Get()) return false;
        return Touches::IsPressed(button->object) || DoubleTapFilter::AppearanceOf(*button) == appearance;
    }
} lastTap;

void AppendAppearance(const Object* object, std::string& appearance) {
    if (!object->IsActiveSelf()) return;
    for (const auto& component : object->Components()) {
        if (!component->IsRunning()) continue;
        if (const auto* label = dynamic_cast<const Label*>(component.get())) {
            for (char c : label->Text())
                if (!std::strchr("0123456789.,", c)) appearance += c;
        } else if (const auto* image = dynamic_cast<const Image*>(component.get())) {
            if (image->fill == Image::Fill::None && image->GetSprite())
                appearance += image->GetSprite()->name + ' ';
        } else if (const auto* group = dynamic_cast<const Group*>(component.get())) {
            if (group->alpha < 1) appearance += "pale ";
        }
    }
    for (int i = 0; i < object->ChildCount(); ++i) AppendAppearance(object->Child(i), appearance);
}

}  // namespace

std::string DoubleTapFilter::AppearanceOf(const Button& button) {
    std::string appearance = button.describeAction ? button.describeAction() : std::string();
    if (button.allowsQuickTaps || button.onRepeat) return appearance;
    const Object* root = button.object;
    for (const Object* row = root; row->Parent() && row->Parent()->Parent(); row = row->Parent())
        if (const auto* list = row->Parent()->Parent()->Get<ScrollView>();
            list && list->Content() == row->Parent())
            root = row;
    AppendAppearance(root, appearance);
    return appearance;
}

void DoubleTapFilter::Step() {
    const double now = Time::RealSeconds();
    if (now < std::max(lastTap.lastSeenAt, lastTap.lastTouchedAt)) lastTap = {};  // The game has restarted.
    if (lastTap.IsStillSeen()) lastTap.lastSeenAt = now;
}

bool DoubleTapFilter::ShouldIgnore(Vec2 screen, const Component* widget) {
    const auto* button = dynamic_cast<const Button*>(widget);
    if (!button || !lastTap.IsNear(screen) || lastTap.IsStillSeen()) return false;
    const double now = Time::RealSeconds();
    return now < lastTap.lastSeenAt + IgnoreSeconds ||
           (now < lastTap.lastTouchedAt + PauseSeconds && !button->allowsQuickTaps);
}

void DoubleTapFilter::OnTouchBegan(Vec2 screen) {
    if (lastTap.IsNear(screen)) lastTap.lastTouchedAt = Time::RealSeconds();
}

void DoubleTapFilter::OnTap(Vec2 screen, Button& button, std::string appearance) {
    lastTap = {screen, &button, std::move(appearance), Time::RealSeconds(), Time::RealSeconds()};
}
