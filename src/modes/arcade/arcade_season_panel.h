#pragma once

#include "data/records/move_type.h"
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
    void Enter(eMoveType) override {}
    void Draw() override;
    void Leave() override {}
    bool HasBadge() const override { return false; }

private:
    RankingList* ranking_ = nullptr;
    Label *bestScore_ = nullptr, *rank_ = nullptr, *description_ = nullptr;
    InfoLines* effects_ = nullptr;
    CostButton* enter_ = nullptr;
};
