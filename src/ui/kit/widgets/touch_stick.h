#pragma once

#include <functional>

#include "engine/scene/object.h"
#include "engine/ui/touches.h"

// A joystick that appears under the finger when a drag begins, and reports its direction in every frame while
// it is dragged.
class TouchStick : public Component, public Touchable {
public:
    bool WantsDrag(Vec2) const override { return true; }
    void TouchDown(Vec2 screen) override;
    void TouchDrag(Vec2 screen, Vec2 moved) override;
    void TouchUp(Vec2 screen) override;

    void Bind(Binder& bind) override;
    void Frame() override;
    void Hidden() override { Touches::Release(this); }

protected:
    bool held_ = false;

private:
    void Show(bool shown);

    Object *base_ = nullptr, *knob_ = nullptr;
    std::function<void(Vec2)> onMove_;  // Gets a direction of length 1, or 0 in the middle.
    bool dragged_ = false;
    Vec2 origin_, direction_;
};
