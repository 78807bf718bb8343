#pragma once

#include "ui/kit/widgets/touch_stick.h"

// A joystick for screens, such as the guild's square. It also reports when the finger moves or is lifted.
class VirtualPadArea : public TouchStick {
public:
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;
    void Bind(Binder& bind) override;

private:
    std::function<void()> onDrag_;  // Called at each movement of the finger.
    std::function<void()> onStop_;  // Called when the finger is lifted.
};
