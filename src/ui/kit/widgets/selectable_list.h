#pragma once

#include "ui/kit/widgets/recycling_view.h"

// A list in which one cell can be selected. A tap selects a cell that is a button. The selected cell shows
// its child "select". An empty list shows its child "empty".
class SelectableList : public RecyclingView {
public:
    static constexpr int None = -1;

    std::function<void(int index)> onSelect;  // Called at each tap, also on the selected cell.

    // Selects a cell and scrolls to it. An index past the end selects none. Doesn't call onSelect.
    void Select(int index);
    void ClearUntilLoaded();        // Empties the list and hides "empty" while a request loads the cells.
    void SelectNearTop(int index);  // Selects a cell and shows the two before it, too.
    int Selected() const { return selected_; }

private:
    void CellMade(Object& cell) override;
    void PrepareCell(Object& cell, int index) override;
    void CountChanged() override;
    void OnTap(int index);

    int selected_ = None;
};
