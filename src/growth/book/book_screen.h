#pragma once

#include "growth/book/book_sets_panel.h"
#include "growth/book/kill_upload.h"
#include "growth/book/monsters_panel.h"
#include "ui/plan/tab_panel_screen.h"

// The monster book. A monster gains levels through kills, and a set through the levels of its monsters. Both
// make the hero stronger.
class BookScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;
    bool HasBadge() const override;
    std::string LockReason(const ScreenArguments&) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;

    MonstersPanel monsters_{*this};
    BookSetsPanel sets_{*this};
    KillUpload upload_;
};
