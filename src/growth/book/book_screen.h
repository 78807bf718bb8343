#pragma once

#include "growth/book/kill_upload.h"
#include "growth/book/monsters_panel.h"
#include "growth/book/sets_panel.h"
#include "ui/plan/panel_screen.h"

// The monster book. Kills raise the level of a monster, and the levels of its monsters that of a set. Both
// make the hero stronger.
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
