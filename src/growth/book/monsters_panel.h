#pragma once

#include <vector>

#include "data/records/books.h"
#include "data/records/move_type.h"
#include "growth/book/book_entry_pane.h"
#include "ui/plan/tab_panel.h"

class Avatar;
class Label;
class SelectableList;
class TotalStrip;

// The tab for monsters: a list of all monsters, and the figure and details of the selected one.
class MonstersPanel : public TabPanel {
public:
    MonstersPanel(PlanScreen& screen) : TabPanel(screen), entry_(screen) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;

private:
    const dBook& At(int index) const;
    const dBook* Selected() const;  // Null if the list is empty.
    void DrawTotal();
    void DrawStage(const dBook& book);

    BookEntryPane entry_;
    TotalStrip* total_ = nullptr;
    SelectableList* list_ = nullptr;
    Avatar* figure_ = nullptr;
    Label* name_ = nullptr;
    std::vector<int> bookIds_;
    int shownMonster_ = 0;
};
