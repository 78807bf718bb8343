#pragma once

#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Gauge;
class Label;
class Lines;
class Object;

// The bolt mine within the robots' tab: its view on the sheet, and its bolts at the foot of the stage.
class MinePanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    static bool IsOpen();  // from the first robot on

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return Calls() || CanGrow(); }

private:
    static bool IsFull();
    static bool Calls();    // it is full of bolts that a robot can take
    static bool CanGrow();  // for nothing: a robot has grown
    Routine Collect();
    Routine Upgrade();

    Label *name_ = nullptr, *waiting_ = nullptr;
    Object* picture_ = nullptr;
    Gauge* filled_ = nullptr;
    Lines* lines_ = nullptr;
    CostButton *collect_ = nullptr, *upgrade_ = nullptr;
};
