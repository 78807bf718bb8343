#pragma once

#include "data/records/move_type.h"
#include "growth/book/book_entry_pane.h"
#include "ui/plan/tab_panel.h"

class InfoLines;
class Object;
class RecyclingView;
class Tabs;
struct dBookSet;

// The tab for sets of monsters: a row for each, filtered by effect, and beside them the sum of all their
// bonuses. A tap on a monster shows its details in place of the sum.
class BookSetsPanel : public TabPanel {
public:
    BookSetsPanel(PlanScreen& screen) : TabPanel(screen), memberPane_(screen) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    bool HasBadge() const override;

private:
    const dBookSet& At(int index) const;
    void ShowFilteredSets();
    void ScrollToFirstLevelUp();
    void TapMember(int setId, int bookId);
    void DrawBonuses();
    void DrawRow(Object& row, const dBookSet& set);
    void DrawLevelUpButton(Object& row, const dBookSet& set);
    Routine LevelUpSet(int setId);

    Tabs* filters_ = nullptr;
    RecyclingView* list_ = nullptr;
    Object* bonuses_ = nullptr;
    InfoLines* totals_ = nullptr;
    BookEntryPane memberPane_;
    int selectedSetId_ = 0, selectedBookId_ = 0;  // `selectedBookId_` is 0 while the bonuses show.
};
