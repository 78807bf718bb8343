#pragma once

#include <functional>

#include "engine/base/big_int.h"
#include "engine/scene/component.h"
#include "store/changes.h"

class Label;
class StatTotals;

// The hero's power, or with set.damage his attack with the weapon's final damage, which power leaves out. It
// counts up to what he gains, and a ▲ beside it adds up the gains that follow each other.
class PowerPlate : public Component {
public:
    // Shows the change that a choice would bring. 0 hides it, but not the ▲ of a gain that was just made.
    void Preview(const BigInt& change);
    void PreviewWith(const StatTotals& totals);
    // Shows the power that the hero would have with other things than those in use.
    void ShowPowerOf(std::function<StatTotals()> loadout);

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { strength_.Stop(); }
    void LateFrame() override;

private:
    BigInt Measure(const StatTotals& totals) const;
    BigInt MeasureNow() const;
    void Begin();
    void Follow();
    void EndAdding();
    void ShowChange(const BigInt& change);

    Label *value_ = nullptr, *change_ = nullptr;
    std::function<StatTotals()> loadout_;  // null: what is in use
    BigInt power_;                         // the last known power
    BigInt countedFrom_;                   // the number that was shown when the power changed
    BigInt shown_, before_;                // `before_`: the power before the gains that the ▲ sums up
    ListenerGuard strength_;
    float sinceChange_ = 0;
    bool adding_ = false;
    bool appears_ = false;  // in this frame, in which a hero who comes from a battle puts on his own sets
    bool damage_ = false;
};
