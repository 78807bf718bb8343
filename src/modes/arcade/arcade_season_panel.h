#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Label;
class Lines;
class RankingList;

// The running season of the arcade: its ranking, what it adds to the hero, and the way in.
class ArcadeSeasonPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override {}
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

private:
    RankingList* ranking_ = nullptr;
    Label *best_ = nullptr, *rank_ = nullptr, *about_ = nullptr;
    Lines* effects_ = nullptr;
    CostButton* enter_ = nullptr;
};
