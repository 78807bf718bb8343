#pragma once

#include <array>
#include <vector>

#include "ui/plan/plan_screen.h"

class CostButton;
class GoodsItem;
class Label;

// What a night has brought, with two bonuses for gems. Only "Send report" leaves it.
class NightReport : public PlanScreen {
public:
    void Bind(Binder& bind) override;

    void Show(int kills);
    Routine Sent();  // by the player

private:
    void Draw() override;
    bool MayClose() override { return false; }
    Routine Report();  // to the server; again while it was refused
    Routine Send();
    Routine Buy(int bonus);

    int kills_ = 0;
    int best_ = 0;  // kills of any earlier night
    bool paid_ = false, tried_ = false, sent_ = false;
    std::array<bool, 2> bought_{};
    Label *name_ = nullptr, *count_ = nullptr, *grade_ = nullptr, *coins_ = nullptr;
    Object* record_ = nullptr;
    std::array<Label*, 2> gains_{};
    std::array<CostButton*, 2> bonuses_{};
    CostButton* send_ = nullptr;
    std::vector<GoodsItem*> skills_;
};
