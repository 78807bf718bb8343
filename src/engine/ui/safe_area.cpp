/*
 * Moves and shrinks the object's placement by how far the safe area is inset from its parent's
 * edges, and remembers the insets it applied, so that a later call adds only the difference.
 */
#include "engine/ui/safe_area.h"

#include "engine/draw/screen.h"

void SafeArea::FitToScreen() {
    const Object* parent = object->Parent();
    if (!parent->HasRect()) return;  // An outermost canvas does this itself.
    const Rect outer = parent->LocalRect(),
               safe = parent->WorldMatrix().Inverse().MapRect(Screen::SafeArea());
    // Whole points, so that rounding errors move nothing.
    const auto wholePoints = [](float distance) { return std::max(0.f, std::ceil(distance - 0.01f)); };
    const Vec2 lowerLeft{wholePoints(safe.x - outer.x), wholePoints(safe.y - outer.y)};
    const Vec2 upperRight{wholePoints(outer.Right() - safe.Right()), wholePoints(outer.Top() - safe.Top())};
    if (lowerLeft == lowerLeftInset_ && upperRight == upperRightInset_) return;

    const Vec2 shift = lowerLeft - lowerLeftInset_, shrinkage = shift + upperRight - upperRightInset_;
    Placement placement = object->GetPlacement();
    const Vec2 span = placement.anchorMax - placement.anchorMin;
    // With anchors from 0 to 1, a pivot of 0.5 and new insets of 10 left and 30 right, the size
    // loses 40 and the position moves by 10 - 0.5 * 40 = -10.
    placement.position += shift - (placement.anchorMin + span * placement.pivot) * shrinkage;
    placement.size -= span * shrinkage;
    object->SetPlacement(placement);
    lowerLeftInset_ = lowerLeft;
    upperRightInset_ = upperRight;
}
