#pragma once

#include "growth/enhance/stat_lines_panel.h"

class CostButton;
class Label;

// The tab for stats that cost level points. It also shows the remaining points and a button that returns all
// of them.
class PointsPanel : public StatLinesPanel {
public:
    explicit PointsPanel(PlanScreen& screen) : StatLinesPanel(screen, DataHandler::PaidWith::Points) {}

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    Routine Reset();

    Label* left_ = nullptr;
    CostButton* reset_ = nullptr;
};
