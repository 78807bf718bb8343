#include <array>

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/scroll.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

constexpr float DragStart = 18;  // points that a thumb may roll before a press becomes a drag

// The button that was tapped last. Once it has gone, whatever stands in its place rests for a moment.
struct LastTapped {
    static constexpr double Rest = 0.5;  // real seconds

    void Note(Component* widget) { *this = {widget, ScreenArea(widget->object), false, Time::Real()}; }
    void Step() {
        if (Time::Real() < seenAt) *this = {};  // the game has begun anew
        if (!gone) seenAt = Time::Real();
        gone |= place.width > 0 && (!button || !Reachable(*button));
    }
    bool Rests(Vec2 screen) const { return gone && Time::Real() < seenAt + Rest && place.Contains(screen); }

    Ref<Component> button;
    Rect place;
    bool gone = false;
    double seenAt = 0;  // when it was there last
} lastTapped;

// What one finger is doing to a widget.
class Press {
public:
    void Step(TouchPhase phase, Vec2 position);
    void Lift(bool click);  // afterwards there is no press, whatever the widget does in its handler
    void Drop();            // for a widget that may be on its way out, with its refs gone

    // The same widget, or none.
    Ref<Component> component;
    Touchable* target = nullptr;

private:
    void Begin(Vec2 screen);
    void Take(Component* widget, Vec2 start);
    void Drag(Vec2 screen);
    bool HandOver(Vec2 moved);
    void Hold();
    bool OnWidget() const { return TakerOf(Touches::Under(last_)) == component.Get(); }

    Vec2 start_, last_;
    bool dragging_ = false;  // the target gets every movement
    bool far_ = false;       // the finger has moved more than a tap does
};

std::array<Press, Input::Fingers> presses;

void Press::Step(TouchPhase phase, Vec2 position) {
    if (!component)
        *this = {};
    else if (!Reachable(*component))
        Lift(false);
    switch (phase) {
        case TouchPhase::Began: Begin(position); break;
        case TouchPhase::Moved:
        case TouchPhase::Stationary:
            Drag(position);
            Hold();
            break;
        case TouchPhase::Ended:
            Drag(position);
            Lift(true);
            break;
        case TouchPhase::Cancelled:
        case TouchPhase::None: Lift(false); break;
    }
}

void Press::Lift(bool click) {
    if (!component) return;
    click = click && !(dragging_ && far_) && OnWidget();
    const Press ended = std::exchange(*this, {});
    if (click && dynamic_cast<Button*>(ended.component.Get())) lastTapped.Note(ended.component.Get());
    if (click) ended.target->TouchTapped();
    ended.target->TouchUp(ended.last_);
    if (click && ended.component && ended.component->Running()) ended.target->TouchClick();
}

void Press::Drop() {
    const Press ended = std::exchange(*this, {});
    ended.target->TouchUp(ended.last_);
}

void Press::Begin(Vec2 screen) {
    Lift(false);
    Object* under = Touches::Under(screen);
    const Ref<Component> taker = TakerOf(under);
    for (Object* object = under; object; object = object->Parent())
        if (auto* scroll = object->Get<ScrollView>()) scroll->SetSpeed({});  // a touch halts it
    TextField::LeaveAll(taker.Get());
    if (!taker) return;
    if (JustReplaced(screen))
        lastTapped.seenAt = Time::Real();  // the player hasn't seen the new widget yet
    else
        Take(taker.Get(), screen);
}

// A widget belongs to the finger that came first.
void Press::Take(Component* widget, Vec2 start) {
    if (!widget->Running() || Touches::Pressed(widget->object)) return;
    component = widget;
    target = dynamic_cast<Touchable*>(widget);
    start_ = last_ = start;
    target->TouchDown(start);
}

void Press::Drag(Vec2 screen) {
    if (!component || screen == last_) return;
    const Vec2 moved = screen - start_;
    far_ |= moved.Squared() > DragStart * DragStart;
    if (!dragging_) {
        if (!target->WantsDrag({})) {
            if (!far_) return;
            last_ = screen;
            if (!HandOver(moved)) return;
            last_ = start_;
        }
        dragging_ = true;
    }
    target->TouchDrag(screen, screen - std::exchange(last_, screen));
}

// Gives the press to the nearest widget that wants such a drag; false when nobody drags.
bool Press::HandOver(Vec2 moved) {
    Component* taker = component.Get();
    while (taker && !dynamic_cast<Touchable*>(taker)->WantsDrag(moved))
        taker = TakerOf(taker->object->Parent());
    if (!taker || taker == component.Get()) return taker != nullptr;
    const Ref<Component> next = taker;
    const Vec2 start = start_;
    Lift(false);
    if (next) Take(taker, start);
    far_ = bool(component);
    return far_;
}

void Press::Hold() {
    if (component && target->NeedsContact() && !OnWidget()) Lift(false);
    if (component) target->TouchHeld(Time::Unscaled());
}

// Scrolls the list under the mouse, or the nearest one around it that can still scroll that way.
void TurnWheel() {
    if (Input::Wheel() == Vec2{}) return;
    for (Object* object = Touches::Under(Input::MousePosition()); object; object = object->Parent())
        if (auto* list = object->Get<ScrollView>(); list && list->TurnWheel(Input::Wheel())) return;
}

}  // namespace

bool JustReplaced(Vec2 screen) {
    lastTapped.Step();
    return lastTapped.Rests(screen) && dynamic_cast<Button*>(TakerOf(Touches::Under(screen)));
}

void Touches::Step() {
    Canvas::InOrder();  // they may have to fit another screen
    lastTapped.Step();
    int finger = 0;
    for (Press& press : presses) {
        press.Step(Input::Touch(finger), Input::TouchPosition(finger));
        ++finger;
    }
    TurnWheel();
    TextField::TypeFocused();
}

void Touches::Release(const Touchable* one) {
    for (Press& press : presses)
        if (one && press.target == one) press.Drop();
}

void Touches::ReleaseAll() {
    for (Press& press : presses) press.Lift(false);
}

bool Touches::Pressed(const Object* object) {
    return std::ranges::any_of(
        presses, [&](const Press& press) { return press.component && press.component->object == object; });
}
