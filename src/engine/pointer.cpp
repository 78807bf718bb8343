/*
 * Follow asks Over in each frame which shape suits the widget under the mouse, and passes it to
 * SDL only when it has changed. The cursors are made on first use, shared through one array, and
 * freed by Close.
 */
#include "engine/pointer.h"

#include <SDL.h>

#include <array>
#include <utility>

#include "engine/ui/touch_search.h"
#include "engine/ui/widgets.h"

namespace {

// Pointer::Shape is the index here and in `cursors`, so a new shape needs an entry at the same
// place.
constexpr std::array SystemCursors{SDL_SYSTEM_CURSOR_ARROW, SDL_SYSTEM_CURSOR_HAND, SDL_SYSTEM_CURSOR_IBEAM};
std::array<SDL_Cursor*, SystemCursors.size()> cursors{};
Pointer::Shape shown = Pointer::Arrow;

// A disabled button may explain why it is disabled.
bool Answers(const Button& button) {
    if (!button.Interactable()) return button.onRefused != nullptr;
    return button.onClick || button.onDown || button.onRepeat || button.onDrag;
}

}  // namespace

Pointer::Shape Pointer::Over(Vec2 screen) {
    const Component* target = TakerOf(Touches::Under(screen));
    if (const auto* button = dynamic_cast<const Button*>(target)) return Answers(*button) ? Hand : Arrow;
    if (const auto* toggle = dynamic_cast<const Toggle*>(target))
        return toggle->Interactable() ? Hand : Arrow;
    if (dynamic_cast<const Slider*>(target)) return Hand;
    if (const auto* field = dynamic_cast<const TextField*>(target)) return field->interactable ? Bar : Arrow;
    return Arrow;
}

void Pointer::Follow() {
    const Shape shape = Over(Input::MousePosition());
    if (shape == shown) return;
    shown = shape;
    SDL_Cursor*& cursor = cursors[shape];
    // If SDL can't create the cursor, the entry stays null, and the next change to this shape
    // tries again.
    if (!cursor) cursor = SDL_CreateSystemCursor(SystemCursors[shape]);
    SDL_SetCursor(cursor);
}

void Pointer::Close() {
    for (SDL_Cursor*& cursor : cursors) SDL_FreeCursor(std::exchange(cursor, nullptr));
    // Matches the emptied array: the next shape other than Arrow counts as a change and creates
    // its cursor.
    shown = Arrow;
}
