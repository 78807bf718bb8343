#pragma once

#include <vector>

#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Detail;
class Label;
class SetPicker;
class Shelf;

// Where the hero fights: the stages area by area, what each asks and pays, and the way there.
class StagesScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening&) const override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override { changes_.clear(); }
    void TabEntered() override;
    void Draw() override;

    void ShowArea(int area, int chosenNumber);
    void DrawFoe(int stage);
    int Area() const;
    int Number() const;  // of the chosen stage, in that area
    void Go();

    SetPicker* areas_ = nullptr;
    Label* foeName_ = nullptr;
    Shelf* shelf_ = nullptr;
    Detail* detail_ = nullptr;
    CostButton* go_ = nullptr;
    std::vector<ListenerGuard> changes_;
};
