#pragma once

#include <vector>

#include "ui/plan/plan_screen.h"

class GoodsDetail;
struct GoodsKind;
class SelectableList;

// Shows how much the player has of each currency and ticket, what it is for, and where to get more.
class HoldingsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    void TabEntered() override;
    void Draw() override;

    SelectableList* list_ = nullptr;
    GoodsDetail* detail_ = nullptr;
    std::vector<const GoodsKind*> goods_;  // The goods of the open tab.
};
