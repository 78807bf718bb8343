#include "engine/ui/touches.h"

#include <array>

#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/ui/double_tap_filter.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

constexpr float DragThreshold = 18;  // Points that a thumb may move before a press becomes a drag.
constexpr float GlideSpeed = 60;     // Points a second. A slower list seems to stand still.

// The press of one finger on a widget.
class Press {
public:
    void Step(TouchPhase phase, Vec2 position);
    void End(bool click);  // The press is cleared before the widget's handlers are called.
    // Ends the press without a click. Also works while the widget is being hidden or destroyed.
    void Cancel();

    // Both are the same widget, or null.
    Ref<Component> component;
    Touchable* target = nullptr;

private:
    void Begin(Vec2 screen);
    void PressWidget(Component* widget, Vec2 start);
    void Drag(Vec2 screen);
    bool HandOverDrag(Vec2 moved);
    void StepHeld();
    bool IsOnWidget() const { return FindTouchedWidget(Touches::FindObjectAt(last_)) == component.Get(); }

    Vec2 start_, last_;
    std::string appearance_;  // The button's appearance when the finger came down.
    bool dragging_ = false;   // The target gets every movement.
    bool passedThreshold_ = false;
};

std::array<Press, Input::MaxFingers> presses;

void Press::Step(TouchPhase phase, Vec2 position) {
    if (!component)
        *this = {};
    else if (!IsTouchEnabled(*component))
        End(false);
    switch (phase) {
        case TouchPhase::Began: Begin(position); break;
        case TouchPhase::Moved:
        case TouchPhase::Stationary:
            Drag(position);
            StepHeld();
            break;
        case TouchPhase::Ended:
            Drag(position);
            End(true);
            break;
        case TouchPhase::Canceled:
        case TouchPhase::None: End(false); break;
    }
}

void Press::End(bool click) {
    if (!component) return;
    click = click && !(dragging_ && passedThreshold_) && IsOnWidget();
    const Press ended = std::exchange(*this, {});
    if (auto* button = dynamic_cast<Button*>(ended.component.Get()); click && button)
        DoubleTapFilter::OnTap(ended.last_, *button, ended.appearance_);
    if (click) ended.target->TouchBeforeClick();
    ended.target->TouchUp(ended.last_);
    if (click && ended.component && ended.component->IsRunning()) ended.target->TouchClick();
}

void Press::Cancel() {
    const Press ended = std::exchange(*this, {});
    ended.target->TouchUp(ended.last_);
}

void Press::Begin(Vec2 screen) {
    End(false);
    Object* topmost = Touches::FindObjectAt(screen);
    const Ref<Component> touched = FindTouchedWidget(topmost);
    bool stopsList = false;
    for (Object* object = topmost; object; object = object->Parent())
        if (auto* scroll = object->Get<ScrollView>()) {
            stopsList |= scroll->Speed().LengthSquared() > GlideSpeed * GlideSpeed;
            scroll->SetSpeed({});
        }
    TextField::UnfocusExcept(touched.Get());
    Component* widget = touched.Get();
    // A touch that stops a list presses nothing in it. The list around an ignored widget can still scroll.
    if (stopsList || DoubleTapFilter::ShouldIgnore(screen, widget))
        while (widget && !dynamic_cast<ScrollView*>(widget))
            widget = FindTouchedWidget(widget->object->Parent());
    DoubleTapFilter::OnTouchBegan(screen);
    if (widget) PressWidget(widget, screen);
}

// Does nothing if another finger presses the widget already.
void Press::PressWidget(Component* widget, Vec2 start) {
    if (!widget->IsRunning() || Touches::IsPressed(widget->object)) return;
    component = widget;
    target = dynamic_cast<Touchable*>(widget);
    start_ = last_ = start;
    if (const auto* button = dynamic_cast<const Button*>(widget))
        appearance_ = DoubleTapFilter::AppearanceOf(*button);
    target->TouchDown(start);
}

void Press::Drag(Vec2 screen) {
    if (!component || screen == last_) return;
    const Vec2 moved = screen - start_;
    passedThreshold_ |= moved.LengthSquared() > DragThreshold * DragThreshold;
    if (!dragging_) {
        if (!target->WantsDrag({})) {  // The widget ignores movements that are too small for a drag.
            if (!passedThreshold_) return;
            last_ = screen;
            if (!HandOverDrag(moved)) return;
            last_ = start_;  // The first drag includes the movement before the threshold.
        }
        dragging_ = true;
    }
    const Vec2 step = screen - last_;
    last_ = screen;
    target->TouchDrag(screen, step);
}

// Passes the press to the nearest widget that handles this drag. Returns false if there is none.
bool Press::HandOverDrag(Vec2 moved) {
    Component* widget = component.Get();
    while (widget && !dynamic_cast<Touchable*>(widget)->WantsDrag(moved))
        widget = FindTouchedWidget(widget->object->Parent());
    if (!widget || widget == component.Get()) return widget != nullptr;
    const Ref<Component> next = widget;
    const Vec2 start = start_;
    End(false);
    if (next) PressWidget(widget, start);
    passedThreshold_ = bool(component);
    return passedThreshold_;
}

void Press::StepHeld() {
    if (component && target->EndsWhenFingerLeaves() && !IsOnWidget()) End(false);
    if (component) target->TouchHeld(Time::RealDelta());
}

// Scrolls the list under the mouse, or the nearest one around it that can still scroll that way.
void ScrollByWheel() {
    if (Input::Wheel() == Vec2{}) return;
    for (Object* object = Touches::FindObjectAt(Input::MousePosition()); object; object = object->Parent())
        if (auto* list = object->Get<ScrollView>(); list && list->ScrollByWheel(Input::Wheel())) return;
}

}  // namespace

void Touches::Step() {
    Canvas::SortedCanvases();  // Fits the canvases if the screen has changed.
    DoubleTapFilter::Step();
    int finger = 0;
    for (Press& press : presses) {
        press.Step(Input::Touch(finger), Input::TouchPosition(finger));
        ++finger;
    }
    ScrollByWheel();
    TextField::HandleTyping();
}

void Touches::Release(const Touchable* widget) {
    for (Press& press : presses)
        if (widget && press.target == widget) press.Cancel();
}

void Touches::ReleaseAll() {
    for (Press& press : presses) press.End(false);
}

bool Touches::IsPressed(const Object* object) {
    return std::ranges::any_of(
        presses, [&](const Press& press) { return press.component && press.component->object == object; });
}
