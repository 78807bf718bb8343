#include "engine/ui/safe_area.h"

#include "engine/draw/screen.h"

void SafeArea::Follow() {
    const Object* parent = object->Parent();
    if (!parent->HasRect()) return;  // an outermost canvas fits itself
    const Rect outer = parent->LocalRect(), safe = parent->World().Inverse().Around(Screen::SafeArea());
    // Whole points, so that rounding errors move nothing.
    const auto beyond = [](float by) { return std::max(0.f, std::ceil(by - 0.01f)); };
    const Vec2 low{beyond(safe.x - outer.x), beyond(safe.y - outer.y)};
    const Vec2 high{beyond(outer.Right() - safe.Right()), beyond(outer.Top() - safe.Top())};
    if (low == low_ && high == high_) return;

    const Vec2 shift = low - low_, lost = shift + high - high_;
    Placement& place = object->Rectangle();
    const Vec2 span = place.anchorMax - place.anchorMin;
    place.position += shift - (place.anchorMin + span * place.pivot) * lost;
    place.size -= span * lost;
    object->Placed();
    low_ = low;
    high_ = high;
}
