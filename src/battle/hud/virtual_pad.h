#pragma once

#include "ui/kit/scene_singleton.h"
#include "ui/kit/widgets/touch_stick.h"

// Steers the hero on the field.
class VirtualPad : public TouchStick, public SceneSingleton<VirtualPad> {
public:
    static bool IsHeld() { return Current() && Current()->held_; }
};
