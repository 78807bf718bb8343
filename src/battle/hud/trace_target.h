#pragma once

#include "engine/scene/object.h"

// Makes a part of the interface follow an object on the battle's field.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float height);  // Units above the object.
    void SetHeight(float height) { way_.y = height; }
    void SetWay(Vec2 offset) { way_ = offset; }  // Units from the target.
    // Keeps it between the panels, even if the target isn't.
    void StayInView() { staysInView_ = true; }

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    void StepIntoView();

    Ref<Object> target_;
    Vec2 way_;
    bool staysInView_ = false;
};
