#include "ui/kit/widgets/shelf.h"

#include <algorithm>

#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(Shelf)

void Shelf::Select(int n) {
    selected_ = n < Count() ? n : None;
    Redraw();
    Reveal(n);
}

void Shelf::Wait() {
    SetCount(0);
    if (Object* empty = object->Child("empty")) empty->SetActive(false);
}

void Shelf::OpenOn(int n) {
    constexpr int inViewAbove = 2;
    JumpTo(std::max(n - inViewAbove, 0));
    Select(n);
}

void Shelf::Made(Object& cell) {
    if (auto* button = cell.Get<Button>()) button->onClick = [this, &cell] { Tapped(IndexOf(cell)); };
}

void Shelf::Prepare(Object& cell, int n) {
    if (Object* frame = cell.Child("select")) frame->SetActive(n == selected_);
}

void Shelf::Counted() {
    if (selected_ >= Count()) selected_ = None;
    if (Object* empty = object->Child("empty")) empty->SetActive(Count() == 0);
}

void Shelf::Tapped(int n) {
    ButtonSound::Play();
    Select(n);
    if (onSelect) onSelect(n);
}
