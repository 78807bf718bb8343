/*
 * Adds one selected index to the recycled cells. The frame is set in PrepareCell at each drawing,
 * so it stays right when a cell is used for another index. A tap plays the sound, selects and then
 * calls onSelect.
 */
#include "ui/kit/widgets/selectable_list.h"

#include <algorithm>

#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(SelectableList)

void SelectableList::Select(int index) {
    selected_ = index < Count() ? index : None;
    Redraw();
    Reveal(index);
}

void SelectableList::ClearUntilLoaded() {
    SetCount(0);
    // SetCount has just shown "empty" through CountChanged, so it must be hidden afterwards.
    if (Object* empty = object->Child("empty")) empty->SetActive(false);
}

void SelectableList::SelectNearTop(int index) {
    constexpr int cellsAbove = 2;
    // Jumps first. Select then scrolls further only if the cell isn't fully visible yet.
    JumpTo(std::max(index - cellsAbove, 0));
    Select(index);
}

void SelectableList::CellMade(Object& cell) {
    // The index is looked up at the tap, as the cell may show another one by then.
    if (auto* button = cell.Get<Button>()) button->onClick = [this, &cell] { OnTap(IndexOf(cell)); };
}

void SelectableList::PrepareCell(Object& cell, int index) {
    if (Object* frame = cell.Child("select")) frame->SetActive(index == selected_);
}

void SelectableList::CountChanged() {
    if (selected_ >= Count()) selected_ = None;
    if (Object* empty = object->Child("empty")) empty->SetActive(Count() == 0);
}

void SelectableList::OnTap(int index) {
    ButtonSound::Play();
    Select(index);
    if (onSelect) onSelect(index);
}
