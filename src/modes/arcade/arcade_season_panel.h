#pragma once

#include "ui/plan/tab_panel.h"

class CostButton;
class Label;
class InfoLines;
class RankingList;

// The current season of the arcade: its ranking, its bonuses for the hero and the button that starts a run.
class ArcadeSeasonPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Draw() override;

private:
    RankingList* ranking_ = nullptr;
    Label *bestScore_ = nullptr, *rank_ = nullptr;
    InfoLines* effects_ = nullptr;
    CostButton* enter_ = nullptr;
};
