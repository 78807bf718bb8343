#pragma once

#include "engine/scene/object.h"

// Makes an element of the interface follow another one with the same parent, at a fixed height above it.
class TraceUi : public Component {
public:
    void SetTarget(Object* target, float heightAbove);

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    Ref<Object> target_;
    float heightAbove_ = 0;
};
