/*
 * Adds each panel to its screen's list on construction, and passes button taps to that screen.
 */
#include "ui/plan/tab_panel.h"

#include "engine/ui/binder.h"
#include "ui/plan/plan_screen.h"

TabPanel::TabPanel(PlanScreen& screen) : screen_(screen) {
    screen.tabPanels_.push_back(this);
}

bool TabPanel::IsBusy() const {
    return screen_.IsBusy();
}

void TabPanel::BindTap(Binder& bind, std::string_view name, std::function<void()> action) {
    bind.On(name, [this, action = std::move(action)](const HandlerValue&) {
        // IsBusy is asked at each tap, and a panel can override it.
        if (!IsBusy()) screen_.RunTapAction(action);
    });
}
