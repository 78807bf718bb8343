/*
 * In each frame, Update finds the widget under the mouse, ShapeAt turns its type and state into a
 * shape, and SDL is told only if that shape differs from the last one. System cursors are created
 * when first needed and kept until Close.
 */
#include "engine/mouse_cursor.h"

#include <SDL.h>

#include <array>
#include <utility>

#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

// Indexed by MouseCursor::Shape, so both must keep the same order.
constexpr std::array SystemCursors{SDL_SYSTEM_CURSOR_ARROW, SDL_SYSTEM_CURSOR_HAND, SDL_SYSTEM_CURSOR_IBEAM};
std::array<SDL_Cursor*, SystemCursors.size()> cursors{};
MouseCursor::Shape shownShape = MouseCursor::Arrow;

// A disabled button may explain why it is disabled.
bool IsClickable(const Button& button) {
    if (!button.IsInteractable()) return button.onDisabledClick != nullptr;
    return button.onClick || button.onRepeat;
}

}  // namespace

MouseCursor::Shape MouseCursor::ShapeAt(Vec2 screen) {
    // Without a widget, the casts below all give null and the result is Arrow.
    const Component* widget = FindTouchedWidget(Touches::FindObjectAt(screen));
    if (const auto* button = dynamic_cast<const Button*>(widget)) return IsClickable(*button) ? Hand : Arrow;
    if (dynamic_cast<const Toggle*>(widget) || dynamic_cast<const Slider*>(widget)) return Hand;
    if (const auto* field = dynamic_cast<const TextField*>(widget))
        return field->interactable ? TextBar : Arrow;
    return Arrow;
}

void MouseCursor::Update() {
    const Shape shape = ShapeAt(Input::MousePosition());
    if (shape == shownShape) return;
    shownShape = shape;
    SDL_Cursor*& cursor = cursors[shape];
    if (!cursor) cursor = SDL_CreateSystemCursor(SystemCursors[shape]);
    SDL_SetCursor(cursor);
}

void MouseCursor::Close() {
    // Each entry becomes null, so that a later Update creates the cursor again instead of using a
    // freed one. SDL ignores null here.
    for (SDL_Cursor*& cursor : cursors) SDL_FreeCursor(std::exchange(cursor, nullptr));
    shownShape = Arrow;
}
