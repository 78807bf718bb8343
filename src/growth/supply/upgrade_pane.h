#pragma once

#include "engine/scene/component.h"

class CostButton;
class Gauge;
class Label;
struct dSupply;

// Shows what the next supply level requires or, during the upgrade, the remaining time and how to shorten it.
class UpgradePane : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    void DrawNeeds(const dSupply& next);
    void DrawProgress(const dSupply& next);

    Label *title_ = nullptr, *timeLeft_ = nullptr;
    Object *needs_ = nullptr, *progress_ = nullptr, *best_ = nullptr;
    Gauge* gauge_ = nullptr;
    CostButton *upgrade_ = nullptr, *shorten_ = nullptr, *finish_ = nullptr;
};
