#pragma once

#include "ui/kit/widgets/recycling_view.h"

// A list of which one cell is chosen: a tap on a cell that is a button chooses it, and shows its child
// "select". While there is nothing on it, it shows its own child "empty".
class Shelf : public RecyclingView {
public:
    static constexpr int None = -1;

    std::function<void(int n)> onSelect;  // at each tap, also on the chosen one

    void Select(int n);  // and brings it into view; tells nobody
    void Wait();         // empties it until an answer brings what it shows; only then it may say "nothing"
    void OpenOn(int n);  // selects it, near the top but with those before it in view
    int Selected() const { return selected_; }

private:
    void Made(Object& cell) override;
    void Prepare(Object& cell, int n) override;
    void Counted() override;
    void Tapped(int n);

    int selected_ = None;
};
