#include "engine/ui/touch_search.h"

#include "engine/draw/screen.h"
#include "engine/ui/widgets.h"

namespace {

// Returns whether a widget is meant to be tapped rather than dragged.
bool IsForTaps(const Component* widget) {
    return dynamic_cast<const Button*>(widget) || dynamic_cast<const Toggle*>(widget) ||
           dynamic_cast<const TextField*>(widget);
}

Component* WidgetOn(const Object* object) {
    for (auto& component : object->Components())
        if (auto* touchable = dynamic_cast<Touchable*>(component.get()))
            if (component->IsRunning() && touchable->AcceptsTouch()) return component.get();
    return nullptr;
}

// Ignores that a pressed button shrinks, so that it can't slip away from the finger.
Rect UnpressedArea(const Object* object) {
    const auto* button = object->Get<Button>();
    return button ? button->UnpressedRect() : object->LocalRect();
}

bool CatchesTouch(const Object* object) {
    if (!(Canvas::visibleLayers >> object->layer & 1)) return false;
    bool hasGraphic = false;
    for (auto& component : object->Components()) {
        if (!(component->traits & Component::DrawableTrait)) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            if (graphic->takesTouches && graphic->IsRunning()) return true;
            hasGraphic = true;
        }
    }
    return !hasGraphic && WidgetOn(object);  // A widget without a graphic catches touches itself.
}

// Makes a rectangle at least a fingertip long on one axis, within the screen.
void WidenToFingertip(float& start, float& length, float screenLength) {
    if (length >= Touches::FingertipSize) return;
    start = std::max(
        0.f, std::min(start - (Touches::FingertipSize - length) / 2, screenLength - Touches::FingertipSize));
    length = Touches::FingertipSize;
}

// Finds the topmost object at a point, and the small widgets in front of it that would contain the point if
// they were as large as a fingertip.
class TouchSearch {
public:
    struct NearbyWidget {
        Object* object;
        Vec2 nearestPoint;  // The point of the widget that is nearest to the searched one.
    };

    explicit TouchSearch(Vec2 point) : point_(point) {
        const auto& canvases = Canvas::SortedCanvases();
        for (auto canvas = canvases.rbegin(); canvas != canvases.rend() && !hit; ++canvas)
            if (AcceptsTouch(**canvas)) Visit((*canvas)->object, *canvas);
    }

    Object* hit = nullptr;
    std::vector<NearbyWidget> nearby;

private:
    bool AcceptsTouch(const Canvas& canvas) const {
        if (!canvas.touchable || !canvas.IsVisible()) return false;
        for (Object* above = canvas.object->Parent(); above; above = above->Parent())
            for (auto& component : above->Components())
                if (component->traits & Component::WrapperTrait && component->IsRunning() &&
                    !static_cast<Wrapper*>(component.get())->AllowsTouch(point_))
                    return false;
        return true;
    }

    void Visit(Object* object, const Canvas* start) {
        if (!object->IsActive()) return;
        bool childrenAcceptTouch = true;
        for (auto& component : object->Components())
            if (component->traits & Component::WrapperTrait && component.get() != start) {
                auto* wrapper = static_cast<Wrapper*>(component.get());
                if (wrapper->IsDrawnSeparately()) return;
                if (!wrapper->IsRunning() || wrapper->AllowsTouch(point_)) continue;
                if (!wrapper->childrenOnly) return;
                childrenAcceptTouch = false;
            }
        for (int i = object->ChildCount() - 1; childrenAcceptTouch && i >= 0 && !hit; --i)
            Visit(object->Child(i), start);
        if (hit || !CatchesTouch(object)) return;
        if (UnpressedArea(object).Contains(object->WorldMatrix().Inverse() * point_))
            hit = object;
        else if (IsForTaps(WidgetOn(object)))
            AddIfNearby(object);
    }

    void AddIfNearby(Object* object) {
        const Rect area = ScreenArea(object);
        if (area.width < 2 || area.height < 2) return;  // Too small for the player to see.
        Rect widened = area;
        WidenToFingertip(widened.x, widened.width, Screen::Size().x);
        WidenToFingertip(widened.y, widened.height, Screen::Size().y);
        if (widened.Contains(point_))
            nearby.push_back({object,
                              {std::clamp(point_.x, area.x + 0.5f, area.Right() - 0.5f),
                               std::clamp(point_.y, area.y + 0.5f, area.Top() - 0.5f)}});
    }

    Vec2 point_;
};

// Returns whether the widget that was hit leaves the touch to a small one near the finger. It does if the
// small one lies on it, as on a row, or if it is large itself, such as a list or a dimmer.
bool LeavesTouchTo(const Component* hit, const Object* small) {
    if (!hit) return true;
    for (const Object* above = small; above; above = above->Parent())
        if (above == hit->object) return true;
    const Rect area = ScreenArea(hit->object);
    return std::min(area.width, area.height) >= 3 * Touches::FingertipSize;
}

}  // namespace

Component* FindTouchedWidget(const Object* object) {
    for (bool blocked = false; object; object = object->Parent()) {
        if (Component* widget = WidgetOn(object); widget && !(blocked && IsForTaps(widget))) return widget;
        if (const auto* graphic = object->Get<Graphic>()) blocked |= graphic->blocksTaps;
    }
    return nullptr;
}

Rect ScreenArea(const Object* object) {
    return object->WorldMatrix().MapRect(UnpressedArea(object));
}

bool IsTouchEnabled(const Component& widget) {
    if (!widget.IsRunning() || !(Canvas::visibleLayers >> widget.object->layer & 1)) return false;
    for (const Object* object = widget.object; object; object = object->Parent())
        for (auto& above : object->Components()) {
            if (auto* canvas = dynamic_cast<Canvas*>(above.get()))
                if (!canvas->IsRunning() || !canvas->touchable) return false;
            if (auto* group = dynamic_cast<Group*>(above.get()))
                if (group->IsRunning() && !group->touchable) return false;
        }
    return true;
}

Object* Touches::FindObjectAt(Vec2 screen) {
    TouchSearch search(screen);
    std::ranges::stable_sort(search.nearby, {}, [&](const TouchSearch::NearbyWidget& one) {
        return (one.nearestPoint - screen).LengthSquared();
    });
    for (const auto& [object, point] : search.nearby) {
        if (!LeavesTouchTo(FindTouchedWidget(search.hit), object)) continue;
        // Searches again, now on the small widget itself. The touch goes to it or to one of its children,
        // such as the picture of a lock. A widget that anything else covers is skipped.
        Object* topmost = TouchSearch(point).hit;
        for (const Object* above = topmost; above; above = above->Parent())
            if (above == object) return topmost;
    }
    return search.hit;
}

Rect Touches::ReachableArea(const Object* widget) {
    const Rect area = ScreenArea(widget), screen{0, 0, Screen::Size().x, Screen::Size().y};
    const Vec2 middle = area.Center();
    const auto reaches = [&](Vec2 point) {
        const Component* touched = screen.Contains(point) ? FindTouchedWidget(FindObjectAt(point)) : nullptr;
        return touched && touched->object == widget;
    };
    if (!reaches(middle)) return {};
    const auto reach = [&](Vec2 direction) {
        float inside = 0, outside = std::max(area.width, area.height) / 2 + FingertipSize;
        while (outside - inside > 0.05f) {
            const float half = (inside + outside) / 2;
            (reaches(middle + direction * half) ? inside : outside) = half;
        }
        return outside;
    };
    const float left = reach({-1, 0}), below = reach({0, -1});
    return {middle.x - left, middle.y - below, left + reach({1, 0}), below + reach({0, 1})};
}
