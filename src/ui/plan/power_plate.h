#pragma once

#include <functional>

#include "engine/base/big_int.h"
#include "engine/scene/component.h"
#include "store/changes.h"

class Label;
class StatTotals;

// Shows the hero's power. With set.damage="true" it shows his attack times the weapon's final damage, which
// power doesn't include. When the value changes, the number counts to the new one, and a ▲ or ▼ beside it
// shows the sum of all changes that follow each other quickly.
class PowerPlate : public Component {
public:
    // Shows how a choice would change the power. 0 hides the preview, but not the ▲ or ▼ of a real change.
    void PreviewChange(const BigInt& change);
    void PreviewTotals(const StatTotals& totals);
    // Shows the power that the hero would have with these totals, such as those of another set.
    void ShowPowerOf(std::function<StatTotals()> getTotals);

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { strengthListener_.Stop(); }
    void LateFrame() override;

private:
    BigInt PowerOf(const StatTotals& totals) const;
    BigInt CurrentPower() const;
    void ShowAtOnce();
    void OnStrengthChanged();
    void HideChange();
    void ShowChange(const BigInt& change);

    Label *value_ = nullptr, *change_ = nullptr;
    std::function<StatTotals()> getTotals_;  // If null, the plate shows the hero's real power.
    BigInt power_;                           // The last known power.
    BigInt countStart_;                      // The number that was shown when the power changed.
    BigInt shownPower_;
    BigInt powerBeforeChanges_;  // The power before the changes that the ▲ or ▼ adds up.
    ListenerGuard strengthListener_;
    float changeElapsed_ = 0;
    bool showsRealChange_ = false;
    // True for one frame, in which a new value is shown without the ▲: after a battle the hero changes back
    // to his own sets, which is no gain.
    bool hasJustAppeared_ = false;
    bool showsDamage_ = false;
};
