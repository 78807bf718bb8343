#include "engine/ui/touch_search.h"

#include "engine/draw/screen.h"
#include "engine/ui/widgets.h"

namespace {

// Returns whether a widget is meant to be tapped rather than dragged.
bool IsTapped(const Component* widget) {
    return dynamic_cast<const Button*>(widget) || dynamic_cast<const Toggle*>(widget) ||
           dynamic_cast<const TextField*>(widget);
}

Component* OwnWidget(const Object* object) {
    for (auto& component : object->Components())
        if (auto* touchable = dynamic_cast<Touchable*>(component.get()))
            if (component->Running() && touchable->TakesTouch()) return component.get();
    return nullptr;
}

// Ignores that a pressed button shrinks, so that it can't slip away from the finger.
Rect BuiltInArea(const Object* object) {
    const auto* button = object->Get<Button>();
    return button ? button->RestingRect() : object->LocalRect();
}

bool Catches(const Object* object) {
    if (!(Canvas::layers >> object->layer & 1)) return false;
    bool hasGraphic = false;
    for (auto& component : object->Components()) {
        if (!(component->traits & Component::IsDrawable)) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            if (graphic->takesTouches && graphic->Running()) return true;
            hasGraphic = true;
        }
    }
    return !hasGraphic && OwnWidget(object);  // A widget without a graphic is touched by its rectangle.
}

// Makes a rectangle at least a fingertip long on one axis, within the screen.
void Widen(float& start, float& length, float screen) {
    if (length >= Touches::Fingertip) return;
    start = std::max(0.f, std::min(start - (Touches::Fingertip - length) / 2, screen - Touches::Fingertip));
    length = Touches::Fingertip;
}

// Finds the topmost object at a point, and the small widgets above it that are less than a fingertip away.
class Search {
public:
    struct Near {
        Object* object;
        Vec2 point;
    };

    explicit Search(Vec2 screen) : screen_(screen) {
        const auto& canvases = Canvas::InOrder();
        for (auto canvas = canvases.rbegin(); canvas != canvases.rend() && !hit; ++canvas)
            if (IsOpen(**canvas)) Visit((*canvas)->object, *canvas);
    }

    Object* hit = nullptr;
    std::vector<Near> near;

private:
    bool IsOpen(const Canvas& canvas) const {
        if (!canvas.touchable || !canvas.Visible()) return false;
        for (Object* above = canvas.object->Parent(); above; above = above->Parent())
            for (auto& component : above->Components())
                if (component->traits & Component::IsWrapper && component->Running() &&
                    !static_cast<Wrapper*>(component.get())->LetsTouch(screen_))
                    return false;
        return true;
    }

    void Visit(Object* object, const Canvas* start) {
        if (!object->Active()) return;
        bool childrenAreOpen = true;
        for (auto& component : object->Components())
            if (component->traits & Component::IsWrapper && component.get() != start) {
                auto* wrapper = static_cast<Wrapper*>(component.get());
                if (wrapper->Apart()) return;
                if (!wrapper->Running() || wrapper->LetsTouch(screen_)) continue;
                if (!wrapper->childrenOnly) return;
                childrenAreOpen = false;
            }
        for (int i = object->ChildCount() - 1; childrenAreOpen && i >= 0 && !hit; --i)
            Visit(object->Child(i), start);
        if (hit || !Catches(object)) return;
        if (BuiltInArea(object).Contains(object->World().Inverse() * screen_))
            hit = object;
        else if (IsTapped(OwnWidget(object)))
            NoteIfNear(object);
    }

    void NoteIfNear(Object* object) {
        const Rect area = ScreenArea(object);
        if (area.width < 2 || area.height < 2) return;
        Rect widened = area;
        Widen(widened.x, widened.width, Screen::Size().x);
        Widen(widened.y, widened.height, Screen::Size().y);
        if (widened.Contains(screen_))
            near.push_back({object,
                            {std::clamp(screen_.x, area.x + 0.5f, area.Right() - 0.5f),
                             std::clamp(screen_.y, area.y + 0.5f, area.Top() - 0.5f)}});
    }

    Vec2 screen_;
};

// Returns whether the widget that was hit leaves the touch to a small one near the finger. It does if the
// small one lies on it, as on a row, or if it is large itself, such as a list or a dimmer.
bool GivesWay(const Component* hit, const Object* small) {
    if (!hit) return true;
    for (const Object* above = small; above; above = above->Parent())
        if (above == hit->object) return true;
    const Rect area = ScreenArea(hit->object);
    return std::min(area.width, area.height) >= 3 * Touches::Fingertip;
}

}  // namespace

Component* TakerOf(const Object* object) {
    for (bool blocked = false; object; object = object->Parent()) {
        if (Component* widget = OwnWidget(object); widget && !(blocked && IsTapped(widget))) return widget;
        if (const auto* graphic = object->Get<Graphic>()) blocked |= graphic->blocksTaps;
    }
    return nullptr;
}

Rect ScreenArea(const Object* object) {
    return object->World().Around(BuiltInArea(object));
}

bool Reachable(const Component& widget) {
    if (!widget.Running() || !(Canvas::layers >> widget.object->layer & 1)) return false;
    for (const Object* object = widget.object; object; object = object->Parent())
        for (auto& above : object->Components()) {
            if (auto* canvas = dynamic_cast<Canvas*>(above.get()))
                if (!canvas->Running() || !canvas->touchable) return false;
            if (auto* group = dynamic_cast<Group*>(above.get()))
                if (group->Running() && !group->touchable) return false;
        }
    return true;
}

Object* Touches::Under(Vec2 screen) {
    Search search(screen);
    std::ranges::stable_sort(search.near, {},
                             [&](const Search::Near& one) { return (one.point - screen).Squared(); });
    for (const auto& [object, point] : search.near) {
        if (!GivesWay(TakerOf(search.hit), object)) continue;
        // Searches again at the small widget: a lock on it gets the touch, but if something else covers it,
        // it gets none.
        Object* topmost = Search(point).hit;
        for (const Object* above = topmost; above; above = above->Parent())
            if (above == object) return topmost;
    }
    return search.hit;
}

Rect Touches::Target(const Object* widget) {
    const Rect area = ScreenArea(widget), screen{0, 0, Screen::Size().x, Screen::Size().y};
    const Vec2 middle = area.Center();
    const auto reaches = [&](Vec2 point) {
        const Component* taker = screen.Contains(point) ? TakerOf(Under(point)) : nullptr;
        return taker && taker->object == widget;
    };
    if (!reaches(middle)) return {};
    const auto reach = [&](Vec2 direction) {
        float inside = 0, outside = std::max(area.width, area.height) / 2 + Fingertip;
        while (outside - inside > 0.05f) {
            const float half = (inside + outside) / 2;
            (reaches(middle + direction * half) ? inside : outside) = half;
        }
        return outside;
    };
    const float left = reach({-1, 0}), below = reach({0, -1});
    return {middle.x - left, middle.y - below, left + reach({1, 0}), below + reach({0, 1})};
}
