#pragma once

#include <vector>

#include "ui/plan/plan_screen.h"
#include "ui/plan/tab_panel.h"

// A screen with a TabPanel for each tab. An override of Opened, Closed or TabEntered must call the one of
// this class, too.
class TabPanelScreen : public PlanScreen {
protected:
    // Pass the panels in the order of the tabs.
    void BindPanels(Binder& bind, std::vector<TabPanel*> panels);
    bool IsShown(const TabPanel& panel) const { return currentPanel_ == &panel; }

    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void TabEntered() override;

private:
    void Draw() override { currentPanel_->Draw(); }
    bool TabHasBadge(int tab) const override { return panels_.at(size_t(tab))->HasBadge(); }

    std::vector<TabPanel*> panels_;
    TabPanel* currentPanel_ = nullptr;  // The panel of the selected tab; null while the screen is closed.
    eMoveType jump_ = eMoveType::None;  // Passed to the first panel that is entered.
};
