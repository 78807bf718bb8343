/*
 * Passes a screen's opening, tab changes and closing on to its panels. The old panel leaves before
 * the new one enters.
 */
#include "ui/plan/tab_panel_screen.h"

#include <utility>

void TabPanelScreen::BindPanels(Binder& bind, std::vector<TabPanel*> panels) {
    panels_ = std::move(panels);
    for (TabPanel* panel : panels_) panel->Bind(bind);
}

void TabPanelScreen::Opened(const ScreenArguments& arguments) {
    jump_ = arguments.jump;
    PlanScreen::Opened(arguments);
}

void TabPanelScreen::TabEntered() {
    if (currentPanel_) currentPanel_->Leave();
    currentPanel_ = panels_.at(size_t(CurrentTab()));
    // Only the first panel entered gets the jump; later ones get None.
    currentPanel_->Enter(std::exchange(jump_, eMoveType::None));
}

void TabPanelScreen::Closed() {
    std::exchange(currentPanel_, nullptr)->Leave();
    for (TabPanel* panel : panels_) panel->ScreenClosed();
}
