#pragma once

#include "data/store/changes.h"
#include "engine/base/big_int.h"
#include "engine/scene/component.h"

class Label;

// The hero's power. It counts up to what he gains, and a ▲ beside it adds up the gains that follow each
// other.
class PowerPlate : public Component {
public:
    void Preview(const BigInt& change);  // what a choice would bring, until the next one; 0 takes it away

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { strength_.Stop(); }
    void LateFrame() override;

private:
    void Follow();
    void ShowChange(const BigInt& change);

    Label *value_ = nullptr, *change_ = nullptr;
    BigInt power_;           // as the totals had it last
    BigInt countedFrom_;     // what was shown when it changed
    BigInt shown_, before_;  // before the gains that the ▲ adds up
    Listening strength_;
    float sinceChange_ = 0;
    bool adding_ = false;
};
