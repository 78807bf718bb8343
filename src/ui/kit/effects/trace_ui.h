#pragma once

#include "engine/scene/object.h"

// Keeps an element of the interface above another one with the same parent.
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
