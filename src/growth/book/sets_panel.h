#pragma once

#include "data/records/move_type.h"
#include "growth/book/entry_pane.h"
#include "ui/plan/tab_panel.h"

class Lines;
class Object;
class RecyclingView;
class Tabs;
struct dBookSet;

// The book's sets in rows, filtered by their effect, and beside them what all of them add up to. A tap on a
// member tells of it in that place, so that the list stays where it is.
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
    const dBookSet& At(int n) const;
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
    int chosenSet_ = 0, chosenBook_ = 0;  // 0 while no member is told of
};
