#pragma once

#include <vector>

#include "ui/plan/plan_screen.h"

class GoodsDetail;
struct GoodsKind;
class Shelf;

// What the player holds of each currency and ticket, what it is, and where to get it.
class HoldingsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    void TabEntered() override;
    void Draw() override;

    Shelf* shelf_ = nullptr;
    GoodsDetail* detail_ = nullptr;
    std::vector<const GoodsKind*> goods_;  // of the open tab
};
