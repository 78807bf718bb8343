#pragma once

#include "ui/kit/effects/shown_briefly.h"

class Slider;

// The health of a fighter, for a moment after each change. A TraceTarget beside it keeps it in its place.
class HpBar : public ShownBriefly {
public:
    void Show(float fraction);
    void Bind(Binder& bind) override;

private:
    Slider* slider_ = nullptr;
};
