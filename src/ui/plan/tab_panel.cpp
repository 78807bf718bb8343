#include "ui/plan/tab_panel.h"

#include "engine/ui/binder.h"
#include "ui/plan/plan_screen.h"

bool TabPanel::Busy() const {
    return screen_.Busy();
}

void TabPanel::OnTap(Binder& bind, std::string_view name, std::function<void()> action) {
    bind.On(name, [this, action = std::move(action)](const HandlerValue&) {
        if (!Busy()) screen_.Tapped(action);
    });
}
