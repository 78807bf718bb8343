#pragma once

#include "engine/scene/object.h"

// Keeps an element of the interface over something in the battle's world.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float height);  // in world units above it
    void SetHeight(float height) { way_.y = height; }
    void SetWay(Vec2 way) { way_ = way; }       // from the target, in world units
    void StayInView() { staysInView_ = true; }  // between the panels, wherever the target goes

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    void StepIntoView();

    Ref<Object> target_;
    Vec2 way_;
    bool staysInView_ = false;
};
