#pragma once

#include "engine/scene/object.h"

// Makes a part of the interface follow an object on the battle's field.
class TraceTarget : public Component {
public:
    void SetTarget(Object* target, float height);  // The height is in units above the target.
    void SetHeight(float height) { height_ = height; }

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();

    Ref<Object> target_;
    float height_ = 0;
};
