#pragma once

#include <functional>
#include <vector>

#include "engine/scene/object.h"

class ScrollView;

// Scrolls over any number of cells and builds only those that can be seen: one that leaves the window is
// hidden and serves again for the next one that enters it. Cells are copies of a template, named "cell0",
// "cell1" … after what they show, and drawn by a call:
//
//     <scroll name="list" use="CellList" set.cell="MailRow"/>
//     list->Show<MailRow>(count, [](MailRow& row, int n) { … });
class RecyclingView : public Component {
public:
    using Draw = std::function<void(Object& cell, int n)>;

    // In a list of one column, rows may differ. Without `lengthOf` each is as long as its template; `kindOf`
    // chooses among those of set.cell="Heading, Message".
    std::function<float(int n)> lengthOf;
    std::function<int(int n)> kindOf;
    int columns = 1;

    void Show(int count, Draw draw);  // from the start
    template <class Cell>
    void Show(int count, std::type_identity_t<std::function<void(Cell& cell, int n)>> draw) {
        Show(count, [draw = std::move(draw)](Object& cell, int n) {
            if (Cell* typed = cell.Get<Cell>()) draw(*typed, n);
        });
    }
    void SetCount(int count);  // measures and draws anew, and stays where it is
    int Count() const { return count_; }
    void Redraw();              // the cells that can be seen
    Object* Cell(int n) const;  // null while it can't be seen

    float Position() const;  // from the content's start to the window's
    float Range() const;     // the largest position
    void SetPosition(float position);
    void JumpTo(int n);  // to the window's start
    void Reveal(int n);  // no further than it takes to see it whole

    void Bind(Binder& bind) override;
    void Created() override;
    void LateFrame() override;

protected:
    virtual void Made(Object& /*cell*/) {}
    virtual void Prepare(Object& /*cell*/, int /*n*/) {}  // before each drawing
    virtual void Counted() {}
    int IndexOf(const Object& cell) const;

private:
    struct Laid {
        Object* object;
        int place;  // counts on in an endless list
    };
    bool Upright() const;
    float Window() const;
    float Leading() const { return Upright() ? top_ : left_; }
    float Gap() const { return Upright() ? spacing_.y : spacing_.x; }
    float Start(int line) const;       // where a line of cells begins in the content
    int LineAt(float position) const;  // the one that reaches beyond it
    const Object* Pattern(int n) const;
    void Measure();
    void Follow();  // lays out what can be seen now
    void Lay(int place);
    void Put(Object& cell, int place) const;
    void Fill(const Laid& cell);
    void Withdraw(const std::function<bool(const Laid&)>& which);

    ScrollView* view_ = nullptr;
    std::vector<Object*> patterns_;
    Vec2 spacing_;
    float left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;  // padding
    bool endless_ = false;                               // the rows follow each other round and round

    Draw draw_;
    int count_ = 0;
    std::vector<float> ends_;  // of all lines, from the first one's start
    float round_ = 0;          // the length of all rows once, in an endless list
    float window_ = 0;         // its length when the cells were laid out
    std::vector<Laid> laid_;
    std::vector<Object*> spare_;
};
