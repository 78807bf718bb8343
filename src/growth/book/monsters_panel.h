#pragma once

#include <vector>

#include "data/records/books.h"
#include "data/records/move_type.h"
#include "growth/book/entry_pane.h"
#include "ui/plan/tab_panel.h"

class Avatar;
class Label;
class Shelf;
class TotalStrip;

// The book's monsters on a shelf; the chosen one stands on the stage and is told in detail.
class MonstersPanel : public TabPanel {
public:
    MonstersPanel(PlanScreen& screen) : TabPanel(screen), entry_(screen) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;  // on the first one that can rise, else where it was
    void Draw() override;
    void Leave() override {}
    bool Badge() const override;

private:
    const dBook& At(int n) const;
    const dBook* Chosen() const;  // null in a book without monsters
    void DrawTotal();
    void DrawStage(const dBook& book);

    EntryPane entry_;
    TotalStrip* total_ = nullptr;
    Shelf* shelf_ = nullptr;
    Avatar* figure_ = nullptr;
    Label* name_ = nullptr;
    std::vector<int> books_;  // by place on the shelf
    int onStage_ = 0;         // the monster
};
