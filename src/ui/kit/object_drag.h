#pragma once

#include "engine/scene/object.h"

// Lets a finger carry something about in the world, inside a box. What lies lower stands further in front.
class ObjectDrag : public Component {
public:
    bool bDrag = false;  // carried long enough not to be a tap

    void OnTouchBegin();
    void OnTouchContinue();
    void OnTouchFinish();
    void TouchCancel();  // back to where it was taken up

    static Vec3 ClampWorldPos(Vec3 point);  // the nearest place of rest
    static Vec3 RandomWorldPos();

    void Bind(Binder& bind) override;
    void Frame() override;

private:
    void Carry();

    Object* trfDragWrapper = nullptr;
    Vec2 reach_{1, 1};  // how far from its middle it can be taken
    float fClickTimeMax = 0.3f;
    Vec3 v3Init;
    Vec2 v3Offset;  // from the finger to it
    float fTotalTime = 0;
    bool bTouch = false;
};
