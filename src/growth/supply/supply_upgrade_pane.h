#pragma once

#include "engine/scene/component.h"

class CostButton;
class Gauge;
class Label;
struct dSupply;

// Shows what the next supply level requires or, during the upgrade, the remaining time and how to shorten it.
class SupplyUpgradePane : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    void DrawRequirements(const dSupply& next);
    void DrawProgress(const dSupply& next);

    Label *title_ = nullptr, *remainingTime_ = nullptr;
    Object *requirements_ = nullptr, *progress_ = nullptr, *maxLevelNote_ = nullptr;
    Gauge* gauge_ = nullptr;
    CostButton *upgrade_ = nullptr, *shorten_ = nullptr, *finish_ = nullptr;
};
