#pragma once

#include "engine/scene/object.h"

// Makes a part of the interface follow an object on the battle's field.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float height);  // The height is in units above the target.
    void SetHeight(float height) { offset_.y = height; }
    void SetOffset(Vec2 offset) { offset_ = offset; }  // From the target, in units.
    // Keeps the part on the screen and clear of the panels, even if the target itself isn't.
    void KeepInView() { staysInView_ = true; }

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    void MoveIntoView();

    Ref<Object> target_;
    Vec2 offset_;
    bool staysInView_ = false;
};
