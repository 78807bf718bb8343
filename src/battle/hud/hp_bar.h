#pragma once

#include "ui/kit/effects/timed_visibility.h"

class Slider;

// A fighter's health bar, which is shown for a moment after each change. A TraceTarget on the same object
// makes it follow the fighter.
class HpBar : public TimedVisibility {
public:
    void Show(float fraction);
    void Bind(Binder& bind) override;

private:
    Slider* slider_ = nullptr;
};
