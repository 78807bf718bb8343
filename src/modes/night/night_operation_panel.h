#pragma once

#include <vector>

#include "modes/night/brewing_view.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Countdown;
class Label;
class EquipmentSlots;

// The first tab of Horde Night: the button that starts a night, and the six potions. A tap on one opens its
// BrewingView.
class NightOperationPanel : public TabPanel {
public:
    explicit NightOperationPanel(PlanScreen& screen) : TabPanel(screen), brewing_(screen) {}

    void Bind(Binder& bind) override;
    void Draw() override;
    void Leave() override;

    BrewingView& Brewing() { return brewing_; }
    const BrewingView& Brewing() const { return brewing_; }
    void OpenPotion(int potionIndex);  // BrewingView::NoPotion shows all six again.

private:
    void UpdateVisibleParts();
    void DrawOverview();
    void DrawPotion(Object& row, int potionIndex);
    void DrawPotionSlots();

    BrewingView brewing_;
    Object *overview_ = nullptr, *helicopter_ = nullptr, *beam_ = nullptr, *avatar_ = nullptr;
    Object* stageTotal_ = nullptr;  // The potions' totals, shown on the stage while the player brews.
    std::vector<Object*> potionRows_;
    EquipmentSlots* potionSlots_ = nullptr;
    // The potions' total level and damage bonus. Both have a label on the sheet and one on the stage.
    std::vector<Label*> totalLevels_, totalDamage_;
    Countdown* newDayCountdown_ = nullptr;
    CostButton* enter_ = nullptr;
};
