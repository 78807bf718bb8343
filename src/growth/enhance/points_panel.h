#pragma once

#include "growth/enhance/stat_lines_panel.h"

class CostButton;
class Label;

// The stats that are bought with level points, the points that are left, and how all of them come back.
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
