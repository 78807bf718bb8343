#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "modes/night/brewing_view.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Countdown;
class Label;
class Places;

// The way into a night, and the six potions. A tap on one opens the board on which the next one grows.
class OperationPanel : public TabPanel {
public:
    explicit OperationPanel(PlanScreen& screen) : TabPanel(screen), brewing_(screen) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override {}
    void Draw() override;
    void Leave() override;
    bool Badge() const override;

    BrewingView& Brewing() { return brewing_; }
    const BrewingView& Brewing() const { return brewing_; }
    void Open(int potion);  // also the open one, or None: back to all six

private:
    void ShowParts();
    void DrawAll();
    void DrawPotion(Object& row, int potion);
    void DrawPlaces();

    BrewingView brewing_;
    Object *overview_ = nullptr, *helicopter_ = nullptr, *beam_ = nullptr, *avatar_ = nullptr;
    Object* strip_ = nullptr;  // the potions' total on the stage, beside the board
    std::vector<Object*> potions_;
    Places* places_ = nullptr;
    std::vector<Label*> levels_, damage_;  // on the sheet and on the stage
    Label *bestGrade_ = nullptr, *mostKills_ = nullptr;
    Countdown* newDay_ = nullptr;
    CostButton* enter_ = nullptr;
};
