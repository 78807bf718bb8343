/*
 * Keeps the index of the chosen cell in step with the cells on view: selecting redraws them, and a
 * tap selects before it tells the listener.
 */
#include "ui/kit/widgets/shelf.h"

#include <algorithm>

#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(Shelf)

void Shelf::Select(int index) {
    selected_ = index < Count() ? index : None;
    Redraw();
    Reveal(index);
}

void Shelf::Wait() {
    SetCount(0);
    if (Object* empty = object->Child("empty")) empty->SetActive(false);
}

void Shelf::OpenOn(int index) {
    constexpr int cellsAbove = 2;
    // With index 5 the list jumps to 3, with index 1 to 0.
    JumpTo(std::max(index - cellsAbove, 0));
    Select(index);
}

void Shelf::Made(Object& cell) {
    // The index is asked for at the tap, since a cell can serve another one by then.
    if (auto* button = cell.Get<Button>()) button->onClick = [this, &cell] { Tapped(IndexOf(cell)); };
}

void Shelf::Prepare(Object& cell, int index) {
    if (Object* frame = cell.Child("select")) frame->SetActive(index == selected_);
}

void Shelf::Counted() {
    // A shorter list drops a choice beyond its end: with 3 cells, index 3 becomes None.
    if (selected_ >= Count()) selected_ = None;
    if (Object* empty = object->Child("empty")) empty->SetActive(Count() == 0);
}

void Shelf::Tapped(int index) {
    ButtonSound::Play();
    Select(index);
    if (onSelect) onSelect(index);
}
