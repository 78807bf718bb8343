#pragma once

#include "ui/kit/live.h"
#include "ui/kit/touch_stick.h"

// Steers the hero on the field. Arena and night survival are fought without it.
class VirtualPad : public TouchStick, public Live<VirtualPad> {
public:
    static bool IsHeld() { return Current() && Current()->held_; }

private:
    bool Allowed() const override;
};
