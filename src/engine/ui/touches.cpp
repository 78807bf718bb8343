#include "engine/input/input.h"
#include "engine/ui/scroll.h"
#include "engine/ui/widgets.h"

namespace {

constexpr float DragStart = 10;  // points that a finger may move before a press becomes a drag

// The press that is under way. `component` and `target` are the same widget.
struct Press {
    Ref<Component> component;
    Touchable* target = nullptr;
    Vec2 start, last;
    bool dragging = false;  // the target gets every movement
    bool far = false;       // the finger has moved more than a tap does
} press;

// The widget itself or the nearest one above it that takes the touch.
Component* Taker(Object* object) {
    for (; object; object = object->Parent())
        for (auto& component : object->Components())
            if (component->Running())
                if (auto* touchable = dynamic_cast<Touchable*>(component.get());
                    touchable && touchable->TakesTouch())
                    return component.get();
    return nullptr;
}

bool Catches(const Object* object, Vec2 screen) {
    if (!(Canvas::layers >> object->layer & 1)) return false;
    bool graphic = false, catches = false;
    for (auto& component : object->Components()) {
        if (component->traits & Component::IsDrawable) {
            if (auto* seen = dynamic_cast<Graphic*>(component.get())) {
                graphic = true;
                catches |= seen->takesTouches && seen->Running();
            }
        }
    }
    // What can't be seen is touched by its rectangle alone.
    if (!graphic)
        for (auto& component : object->Components())
            if (auto* touchable = dynamic_cast<Touchable*>(component.get()))
                catches |= component->Running() && touchable->TakesTouch();
    return catches && object->LocalRect().Contains(object->World().Inverse() * screen);
}

Object* Topmost(Object* object, Vec2 screen, const Canvas* start) {
    if (!object->Active()) return nullptr;
    bool open = true;  // to its children
    for (auto& component : object->Components())
        if (component->traits & Component::IsWrapper && component.get() != start) {
            auto* wrapper = static_cast<Wrapper*>(component.get());
            if (wrapper->Apart()) return nullptr;
            if (!wrapper->Running() || wrapper->LetsTouch(screen)) continue;
            if (!wrapper->childrenOnly) return nullptr;
            open = false;
        }
    for (int i = object->ChildCount() - 1; open && i >= 0; --i)
        if (Object* found = Topmost(object->Child(i), screen, start)) return found;
    return Catches(object, screen) ? object : nullptr;
}

// Whether fingers reach an object at all, wherever they are.
bool Reachable(const Component& component) {
    if (!component.Running() || !(Canvas::layers >> component.object->layer & 1)) return false;
    for (const Object* object = component.object; object; object = object->Parent())
        for (auto& above : object->Components()) {
            if (auto* canvas = dynamic_cast<Canvas*>(above.get()))
                if (!canvas->Running() || !canvas->touchable) return false;
            if (auto* group = dynamic_cast<Group*>(above.get()))
                if (group->Running() && !group->touchable) return false;
        }
    return true;
}

// Ends the press and tells its widget. Afterwards there is none, whatever the widget does in its handler.
void Lift(bool click) {
    if (!press.component) return;
    const Press ended = std::exchange(press, {});
    click = click && !(ended.dragging && ended.far);
    if (click) {
        Object* under = Touches::Under(ended.last);
        click = under && Taker(under) == ended.component.Get();
    }
    ended.target->TouchUp(ended.last);
    if (click && ended.component && ended.component->Running()) ended.target->TouchClick();
}

void Take(Component* component, Vec2 start) {
    press = {component, dynamic_cast<Touchable*>(component), start, start};
    press.target->TouchDown(start);
}

void Begin(Vec2 screen) {
    Lift(false);
    Object* under = Touches::Under(screen);
    Component* taker = Taker(under);
    TextField::LeaveAll(taker);
    for (Object* object = under; object; object = object->Parent())
        if (auto* scroll = object->Get<ScrollView>()) scroll->SetSpeed({});  // a touch halts it
    if (taker) Take(taker, screen);
}

void Drag(Vec2 screen) {
    if (!press.component || screen == press.last) return;
    const Vec2 moved = screen - press.start;
    press.far |= moved.Squared() >= DragStart * DragStart;
    if (!press.dragging) {
        if (press.target->WantsDrag({})) {
            press.dragging = true;
        } else if (!press.far) {
            return;
        } else {
            Component* taker = press.component.Get();
            while (taker && !dynamic_cast<Touchable*>(taker)->WantsDrag(moved))
                taker = Taker(taker->object->Parent());
            if (!taker) {
                press.last = screen;
                return;
            }
            if (taker != press.component.Get()) {
                const Ref<Component> next = taker;
                const Vec2 start = press.start;
                Lift(false);
                if (!next || !next->Running()) return;
                Take(taker, start);
                if (!press.component) return;
                press.far = true;
            }
            press.last = press.start;
            press.dragging = true;
        }
    }
    const Vec2 step = screen - press.last;
    press.last = screen;
    press.target->TouchDrag(screen, step);
}

}  // namespace

void Touches::Step() {
    Canvas::InOrder();  // they may have to fit another screen
    if (!press.component)
        press = {};
    else if (!Reachable(*press.component))
        Lift(false);
    const Vec2 position = Input::TouchPosition();
    switch (Input::Touch()) {
        case TouchPhase::Began: Begin(position); break;
        case TouchPhase::Moved:
        case TouchPhase::Stationary: Drag(position); break;
        case TouchPhase::Ended:
            Drag(position);
            if (!press.dragging) press.last = position;
            Lift(true);
            break;
        case TouchPhase::Cancelled:
        case TouchPhase::None: Lift(false); break;
    }
    TextField::TypeFocused();
}

Object* Touches::Under(Vec2 screen) {
    const auto& canvases = Canvas::InOrder();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        if (!(*canvas)->touchable || !(*canvas)->Visible()) continue;
        bool open = true;
        for (Object* above = (*canvas)->object->Parent(); above && open; above = above->Parent())
            for (auto& component : above->Components())
                if (component->traits & Component::IsWrapper && component->Running())
                    open &= static_cast<Wrapper*>(component.get())->LetsTouch(screen);
        if (!open) continue;
        if (Object* found = Topmost((*canvas)->object, screen, *canvas)) return found;
    }
    return nullptr;
}

void Touches::Release(const Touchable* one) {
    if (!one || one != press.target) return;
    const Press ended = std::exchange(press, {});  // it may be on its way out, with its refs gone
    ended.target->TouchUp(ended.last);
}

void Touches::ReleaseAll() {
    Lift(false);
}

bool Touches::Pressed(const Object* object) {
    return press.component && press.component->object == object;
}
