#pragma once

#include "data/records/answers/arcade.h"
#include "data/records/arcade.h"
#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class InfoLines;
class RankingList;

// The last season: its ranking and the rewards for ranks, which can be claimed until this week ends.
class ArcadeLastSeasonPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool HasBadge() const override;

private:
    Routine Fetch();
    Routine Claim();

    RankingList* ranking_ = nullptr;
    InfoLines* rankRewards_ = nullptr;
    CostButton* claim_ = nullptr;
    nArcadePrevSeason lastSeason_;
    DateTime staleAt_;  // If the tab opens after this time, it loads the last season again.
};
