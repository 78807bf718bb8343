#include "engine/ui/last_taps.h"

#include <algorithm>
#include <cstring>

#include "engine/scene/world.h"
#include "engine/ui/scroll.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

constexpr double Rest = 0.5;  // Real seconds.

// The last tap on a button. Earlier ones don't count: a player who taps elsewhere has looked at the screen
// again.
struct Tap {
    Vec2 place;
    Ref<Button> button;
    std::string look;
    double seenAt = -Rest;     // When the button last looked as it did at the tap.
    double touchedAt = -Rest;  // When a finger last came down there.

    bool Near(Vec2 screen) const {
        const Vec2 offset = screen - place;
        return std::max(std::abs(offset.x), std::abs(offset.y)) < Touches::Fingertip / 2;
    }
    // Returns true also if the button is below the input cover, which is invisible.
    bool IsStillSeen() const {
        const Component* widget = TakerOf(Touches::Under(place));
        if (!button || (widget ? widget != button.Get() : !Reachable(*button))) return false;
        return Touches::Pressed(button->object) || LastTaps::LookOf(*button) == look;
    }
} last;

void Read(const Object* object, std::string& appearance) {
    if (!object->ActiveSelf()) return;
    for (const auto& component : object->Components()) {
        if (!component->Running()) continue;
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
    for (int i = 0; i < object->ChildCount(); ++i) Read(object->Child(i), appearance);
}

}  // namespace

std::string LastTaps::LookOf(const Button& button) {
    std::string appearance = button.subject ? button.subject() : std::string();
    if (button.quick || button.onRepeat) return appearance;
    const Object* root = button.object;
    for (const Object* row = root; row->Parent() && row->Parent()->Parent(); row = row->Parent())
        if (const auto* list = row->Parent()->Parent()->Get<ScrollView>();
            list && list->Content() == row->Parent())
            root = row;
    Read(root, appearance);
    return appearance;
}

void LastTaps::Step() {
    const double now = Time::Real();
    if (now < std::max(last.seenAt, last.touchedAt)) last = {};  // The game has restarted.
    if (last.IsStillSeen()) last.seenAt = now;
}

bool LastTaps::Rests(Vec2 screen, const Component* widget) {
    const auto* button = dynamic_cast<const Button*>(widget);
    if (!button || !last.Near(screen) || last.IsStillSeen()) return false;
    return Time::Real() < (button->quick ? last.seenAt : std::max(last.seenAt, last.touchedAt)) + Rest;
}

void LastTaps::Touch(Vec2 screen) {
    if (last.Near(screen)) last.touchedAt = Time::Real();
}

void LastTaps::Note(Vec2 screen, Button& button, std::string appearance) {
    last = {screen, &button, std::move(appearance), Time::Real(), Time::Real()};
}
