#pragma once

#include <vector>

#include "data/records/where_to_get.h"
#include "ui/plan/plan_screen.h"

class GoodsDetail;
class Shelf;

// What the player holds of each currency and ticket, what it is, and where to get it.
class HoldingsScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

private:
    enum { Currencies, Tickets };
    void TabEntered() override;
    void Draw() override;

    Shelf* shelf_ = nullptr;
    GoodsDetail* detail_ = nullptr;
    std::vector<GoodsData> goods_;
};
