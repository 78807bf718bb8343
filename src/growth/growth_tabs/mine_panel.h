#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Gauge;
class Label;
class InfoLines;
class Object;

// The bolt mine. On the robots' tab, the player switches between it and the robot lab. The mined bolts also
// show below the robot.
class MinePanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    static bool IsOpen();  // The first robot unlocks it.

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override { return IsFull(); }

private:
    static bool IsFull();
    static bool CanUpgrade();  // Each new version of a robot allows one upgrade, which is free.
    Routine Collect();
    Routine Upgrade();

    Label *name_ = nullptr, *minedBolts_ = nullptr;
    Object* picture_ = nullptr;
    Gauge* fillGauge_ = nullptr;
    InfoLines* lines_ = nullptr;
    CostButton *collect_ = nullptr, *upgrade_ = nullptr;
};
