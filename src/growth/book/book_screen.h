#pragma once

#include "growth/book/kill_upload.h"
#include "growth/book/monsters_panel.h"
#include "growth/book/sets_panel.h"
#include "ui/plan/panel_screen.h"

// The monster book: monsters rise with their kills, sets with their monsters, and both make the hero
// stronger.
class BookScreen : public PanelScreen {
public:
    void Bind(Binder& bind) override;
    bool Badge() const override;
    std::string LockedText(const Opening&) const override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;

    MonstersPanel monsters_{*this};
    SetsPanel sets_{*this};
    KillUpload upload_;
};
