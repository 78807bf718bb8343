#pragma once

#include <functional>
#include <vector>

#include "engine/scene/object.h"

class ScrollView;

// Scrolls over any number of cells and builds only the visible ones: a cell that leaves the visible area is
// used again for the next one that enters it. Cells are copies of a template, named "cell0", "cell1" … by
// their index, and drawn by a callback. The template "CellList" has this component:
//
//     <scroll name="list" use="CellList" set.cell="MailRow"/>
//     list->Show<MailRow>(count, [](MailRow& row, int index) { … });
class RecyclingView : public Component {
public:
    using Draw = std::function<void(Object& cell, int index)>;

    // In a list with one column, rows may differ in length and template. Without `getLength` each row is as
    // long as its template. `getTemplateIndex` selects one of the templates in set.cell="Heading, Message".
    std::function<float(int index)> getLength;
    std::function<int(int index)> getTemplateIndex;
    int columns = 1;

    void Show(int count, Draw draw);  // Begins at the start of the list.
    template <class Cell>
    void Show(int count, std::type_identity_t<std::function<void(Cell& cell, int index)>> draw) {
        Show(count, [draw = std::move(draw)](Object& cell, int index) {
            if (Cell* typed = cell.Get<Cell>()) draw(*typed, index);
        });
    }
    void SetCount(int count);  // Draws the cells again, and keeps the list's position.
    int Count() const { return count_; }
    void Redraw();                  // Draws the visible cells again.
    Object* Cell(int index) const;  // Null if the cell isn't visible.

    float Offset() const;  // The distance from the content's start, in points.
    float MaxOffset() const;
    void SetOffset(float offset);
    void JumpTo(int index);  // Scrolls the cell to the start of the visible area.
    void Reveal(int index);  // Scrolls just far enough to show the whole cell.

    void Bind(Binder& bind) override;
    void Created() override;
    void LateFrame() override;

protected:
    virtual void CellMade(Object& /*cell*/) {}
    virtual void PrepareCell(Object& /*cell*/, int /*index*/) {}  // Called before a cell is drawn.
    virtual void CountChanged() {}
    int IndexOf(const Object& cell) const;

private:
    struct ShownCell {
        Object* object;
        int runningIndex;  // The index. In an endless list it continues after the last cell.
    };
    bool IsVertical() const;
    float VisibleLength() const;
    float LeadingPadding() const { return IsVertical() ? top_ : left_; }
    float Gap() const { return IsVertical() ? spacing_.y : spacing_.x; }
    float LineStart(int line) const;   // Where a line of cells begins in the content, in points.
    int LineAt(float position) const;  // The first line that ends beyond this position.
    const Object* TemplateOf(int index) const;
    void Measure();
    void UpdateShownCells();
    void ShowCell(int runningIndex);
    void PositionCell(Object& cell, int runningIndex) const;
    void DrawCell(const ShownCell& cell);
    void HideCells(const std::function<bool(const ShownCell&)>& condition);

    ScrollView* view_ = nullptr;
    std::vector<Object*> templates_;
    Vec2 spacing_;
    float left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;  // Padding.
    bool endless_ = false;  // After the last row comes the first one again. Not used by the game today.

    Draw draw_;
    int count_ = 0;
    std::vector<float> lineEnds_;  // Where each line ends, from the start of the first one.
    float roundLength_ = 0;        // The length of all rows together in an endless list, otherwise 0.
    float lastVisibleLength_ = 0;
    std::vector<ShownCell> shownCells_;
    std::vector<Object*> hiddenCells_;
};
