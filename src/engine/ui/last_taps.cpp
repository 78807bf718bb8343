#include "engine/ui/last_taps.h"

#include <algorithm>
#include <cstring>

#include "engine/scene/world.h"
#include "engine/ui/scroll.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

constexpr double Rest = 0.5;  // real seconds

// The last one of all: a finger that has tapped elsewhere since then means what it sees.
struct Tap {
    Vec2 place;
    Ref<Button> button;
    std::string look;
    double seenAt = -Rest;     // when the player still saw it as it was
    double touchedAt = -Rest;  // when a finger came down there last

    bool Near(Vec2 screen) const {
        const Vec2 apart = screen - place;
        return std::max(std::abs(apart.x), std::abs(apart.y)) < Touches::Fingertip / 2;
    }
    // Also under a cover, which can't be seen.
    bool IsStillSeen() const {
        const Component* there = TakerOf(Touches::Under(place));
        if (!button || (there ? there != button.Get() : !Reachable(*button))) return false;
        return Touches::Pressed(button->object) || LastTaps::LookOf(*button) == look;
    }
} last;

void Read(const Object* object, std::string& look) {
    if (!object->ActiveSelf()) return;
    for (const auto& component : object->Components()) {
        if (!component->Running()) continue;
        if (const auto* label = dynamic_cast<const Label*>(component.get())) {
            for (char c : label->Text())
                if (!std::strchr("0123456789.,", c)) look += c;
        } else if (const auto* image = dynamic_cast<const Image*>(component.get())) {
            if (image->fill == Image::Fill::None && image->GetSprite())
                look += image->GetSprite()->name + ' ';
        } else if (const auto* group = dynamic_cast<const Group*>(component.get())) {
            if (group->alpha < 1) look += "pale ";
        }
    }
    for (int i = 0; i < object->ChildCount(); ++i) Read(object->Child(i), look);
}

}  // namespace

std::string LastTaps::LookOf(const Button& button) {
    std::string look = button.subject ? button.subject() : std::string();
    if (button.quick || button.onRepeat) return look;
    const Object* whole = button.object;
    for (const Object* row = whole; row->Parent() && row->Parent()->Parent(); row = row->Parent())
        if (const auto* list = row->Parent()->Parent()->Get<ScrollView>();
            list && list->Content() == row->Parent())
            whole = row;
    Read(whole, look);
    return look;
}

void LastTaps::Step() {
    const double now = Time::Real();
    if (now < std::max(last.seenAt, last.touchedAt)) last = {};  // the game has begun anew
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

void LastTaps::Note(Vec2 screen, Button& button, std::string look) {
    last = {screen, &button, std::move(look), Time::Real(), Time::Real()};
}
