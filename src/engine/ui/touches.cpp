#include <array>

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/last_taps.h"
#include "engine/ui/scroll.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

constexpr float DragStart = 18;  // Points that a thumb may move before a press becomes a drag.

// The press of one finger on a widget.
class Press {
public:
    void Step(TouchPhase phase, Vec2 position);
    void Lift(bool click);  // The press is cleared before the widget's handlers are called.
    void Drop();            // For a widget that may be about to be destroyed, whose refs are null already.

    // Both are the same widget, or null.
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
    std::string look_;       // Of a button, when the finger came down.
    bool dragging_ = false;  // The target gets every movement.
    bool far_ = false;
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
        case TouchPhase::Canceled:
        case TouchPhase::None: Lift(false); break;
    }
}

void Press::Lift(bool click) {
    if (!component) return;
    click = click && !(dragging_ && far_) && OnWidget();
    const Press ended = std::exchange(*this, {});
    if (auto* button = dynamic_cast<Button*>(ended.component.Get()); click && button)
        LastTaps::Note(ended.last_, *button, ended.look_);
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
        if (auto* scroll = object->Get<ScrollView>())
            scroll->SetSpeed({});  // A touch stops a scrolling list.
    TextField::LeaveAll(taker.Get());
    Component* widget = taker.Get();
    if (LastTaps::Rests(screen, widget))  // The list around an ignored button can still scroll.
        while (dynamic_cast<Button*>(widget)) widget = TakerOf(widget->object->Parent());
    LastTaps::Touch(screen);
    if (widget) Take(widget, screen);
}

// Does nothing if another finger presses the widget already.
void Press::Take(Component* widget, Vec2 start) {
    if (!widget->Running() || Touches::Pressed(widget->object)) return;
    component = widget;
    target = dynamic_cast<Touchable*>(widget);
    start_ = last_ = start;
    if (const auto* button = dynamic_cast<const Button*>(widget)) look_ = LastTaps::LookOf(*button);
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
    const Vec2 step = screen - last_;
    last_ = screen;
    target->TouchDrag(screen, step);
}

// Passes the press to the nearest widget that handles this drag. Returns false if there is none.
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

void Touches::Step() {
    Canvas::InOrder();  // Fits the canvases if the screen has changed.
    LastTaps::Step();
    int finger = 0;
    for (Press& press : presses) {
        press.Step(Input::Touch(finger), Input::TouchPosition(finger));
        ++finger;
    }
    TurnWheel();
    TextField::TypeFocused();
}

void Touches::Release(const Touchable* widget) {
    for (Press& press : presses)
        if (widget && press.target == widget) press.Drop();
}

void Touches::ReleaseAll() {
    for (Press& press : presses) press.Lift(false);
}

bool Touches::Pressed(const Object* object) {
    return std::ranges::any_of(
        presses, [&](const Press& press) { return press.component && press.component->object == object; });
}
