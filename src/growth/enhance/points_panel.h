#pragma once

#include "growth/enhance/stat_upgrades_panel.h"

class CostButton;
class Label;

// The tab for stats that cost level points. It also shows the remaining points and a button that returns all
// spent ones.
class PointsPanel : public StatUpgradesPanel {
public:
    explicit PointsPanel(PlanScreen& screen) : StatUpgradesPanel(screen, DataHandler::PaidWith::Points) {}

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    Routine Reset();

    Label* remainingPoints_ = nullptr;
    CostButton* reset_ = nullptr;
};
