#include "engine/ui/safe_area.h"

#include "engine/draw/screen.h"

void SafeArea::Follow() {
    const Object* parent = object->Parent();
    if (!parent->HasRect()) return;  // An outermost canvas does this itself.
    const Rect outer = parent->LocalRect(), safe = parent->World().Inverse().Around(Screen::SafeArea());
    // Whole points, so that rounding errors move nothing.
    const auto wholePoints = [](float distance) { return std::max(0.f, std::ceil(distance - 0.01f)); };
    const Vec2 lowerLeft{wholePoints(safe.x - outer.x), wholePoints(safe.y - outer.y)};
    const Vec2 upperRight{wholePoints(outer.Right() - safe.Right()), wholePoints(outer.Top() - safe.Top())};
    if (lowerLeft == low_ && upperRight == high_) return;

    const Vec2 shift = lowerLeft - low_, shrinkage = shift + upperRight - high_;
    Placement& rectangle = object->Rectangle();
    const Vec2 span = rectangle.anchorMax - rectangle.anchorMin;
    rectangle.position += shift - (rectangle.anchorMin + span * rectangle.pivot) * shrinkage;
    rectangle.size -= span * shrinkage;
    object->Placed();
    low_ = lowerLeft;
    high_ = upperRight;
}
