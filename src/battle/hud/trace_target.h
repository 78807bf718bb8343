#pragma once

#include "engine/scene/object.h"

// Keeps an element of the interface over something in the battle's world.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float height);  // in world units above it
    void SetHeight(float height) { height_ = height; }
    void StayInView() { staysInView_ = true; }  // between the panels, wherever the target goes

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    void StepIntoView();

    Ref<Object> target_;
    float height_ = 0;
    bool staysInView_ = false;
};
