/*
 * Passes a screen's opening, tab changes and closing on to one panel per tab, leaving the shown
 * panel before the next is entered.
 */
#include "ui/plan/panel_screen.h"

#include <utility>

void PanelScreen::BindPanels(Binder& bind, std::vector<TabPanel*> panels) {
    panels_ = std::move(panels);
    for (TabPanel* panel : panels_) panel->Bind(bind);
}

void PanelScreen::Opened(const Opening& opening) {
    // Set before the base call, whose tab entry hands it to the first panel and resets it to None.
    jump_ = opening.jump;
    PlanScreen::Opened(opening);
}

void PanelScreen::TabEntered() {
    if (shown_) shown_->Leave();
    shown_ = panels_.at(size_t(Tab()));
    shown_->Enter(std::exchange(jump_, eMoveType::None));
}

void PanelScreen::Closed() {
    std::exchange(shown_, nullptr)->Leave();
    for (TabPanel* panel : panels_) panel->ScreenClosed();
}
