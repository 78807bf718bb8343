#pragma once

#include "growth/pets/expeditions_panel.h"
#include "growth/pets/pets_panel.h"
#include "ui/plan/plan_screen.h"

// The pets and their expeditions, a panel for each.
class PetsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void TabEntered() override;
    void Draw() override { shown_->Draw(); }
    bool TabBadge(int tab) const override { return panels_.at(static_cast<size_t>(tab))->Badge(); }

    PetsPanel pets_{*this, busy};
    ExpeditionsPanel expeditions_{*this, busy};
    const std::array<TabPanel*, 2> panels_{&pets_, &expeditions_};
    TabPanel* shown_ = nullptr;  // while it is open
};
