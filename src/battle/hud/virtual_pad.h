#pragma once

#include "ui/kit/scene_singleton.h"
#include "ui/kit/widgets/touch_stick.h"

// The joystick that moves the hero.
class VirtualPad : public TouchStick, public SceneSingleton<VirtualPad> {
public:
    static bool IsHeld() { return Current() && Current()->held_; }
};
