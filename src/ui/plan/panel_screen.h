#pragma once

#include <vector>

#include "ui/plan/plan_screen.h"
#include "ui/plan/tab_panel.h"

// A screen each of whose tabs is a panel. An override calls the one here.
class PanelScreen : public PlanScreen {
protected:
    void BindPanels(Binder& bind, std::vector<TabPanel*> panels);  // in the order of the rail
    bool Shows(const TabPanel& panel) const { return shown_ == &panel; }

    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;

private:
    void Draw() override { shown_->Draw(); }
    bool TabBadge(int tab) const override { return panels_.at(static_cast<size_t>(tab))->Badge(); }

    std::vector<TabPanel*> panels_;
    TabPanel* shown_ = nullptr;         // while it is open
    eMoveType jump_ = eMoveType::None;  // while it opens
};
