#pragma once

#include <array>

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Label;
class Object;
class RecyclingView;
class TierBadge;

// The rewards for the week's duels and for each tier, and the bonuses of every tier.
class ArenaRewardsPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool HasBadge() const override;

private:
    void DrawWeeklyGoals();
    void DrawTier(Object& row, int index);
    void ClaimWeekly();
    void ClaimTier();

    std::array<Object*, 7> goals_{};
    Label *weeklyDuels_ = nullptr, *tierName_ = nullptr, *points_ = nullptr;
    RecyclingView* tierList_ = nullptr;
    TierBadge* emblem_ = nullptr;
    CostButton *claimWeekly_ = nullptr, *claimTier_ = nullptr;
};
