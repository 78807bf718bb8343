#pragma once

#include <vector>

#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Detail;
class Label;
class SetPicker;
class Shelf;

// Lists the stages of each area with their power and rewards. The player selects one to fight there.
class StagesScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening&) const override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override { changes_.clear(); }
    void TabEntered() override;
    void Draw() override;

    void ShowArea(int areaNumber, int stageNumber);
    void DrawFoe(int stage);
    int Area() const;
    int Number() const;  // The stage's number in its area.
    void Go();

    SetPicker* areas_ = nullptr;
    Label* foeName_ = nullptr;
    Shelf* shelf_ = nullptr;
    Detail* detail_ = nullptr;
    CostButton* go_ = nullptr;
    std::vector<ListenerGuard> changes_;
};
