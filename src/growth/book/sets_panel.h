#pragma once

#include "data/records/move_type.h"
#include "growth/book/entry_pane.h"
#include "ui/plan/tab_panel.h"

class Lines;
class Object;
class RecyclingView;
class Tabs;
struct dBookSet;

// The tab for sets of monsters: a row for each, filtered by effect, and beside them the sum of all their
// bonuses. A tap on a monster shows its details in place of the sum.
class SetsPanel : public TabPanel {
public:
    SetsPanel(PlanScreen& screen) : TabPanel(screen), member_(screen) {}
    ~SetsPanel() override { StopAllRoutines(); }

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    bool Badge() const override;

private:
    const dBookSet& At(int index) const;
    void List();
    void ShowFirstReady();
    void TapMember(int set, int book);
    void DrawBonuses();
    void DrawRow(Object& row, const dBookSet& set);
    void DrawRaise(Object& row, const dBookSet& set);
    Routine Raise(int set);

    Tabs* filters_ = nullptr;
    RecyclingView* list_ = nullptr;
    Object* bonuses_ = nullptr;
    Lines* totals_ = nullptr;
    EntryPane member_;
    int chosenSet_ = 0, chosenBook_ = 0;  // The book is 0 while no monster's details show.
};
