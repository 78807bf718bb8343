#pragma once

#include "engine/scene/component.h"
#include "store/changes.h"

class Label;
class StatTotals;

// Shows the hero's power.
class PowerPlate : public Component {
public:
    // Shows the power that the hero would have with these totals, until his real power changes.
    void PreviewTotals(const StatTotals& totals);

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { strengthListener_.Stop(); }

private:
    Label* value_ = nullptr;
    ListenerGuard strengthListener_;
};
