#pragma once

#include "engine/scene/object.h"

// Keeps an element of the interface over another one beside it.
class TraceUi : public Component {
public:
    void SetTarget(Object* target, float height);

    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    Ref<Object> target_;
    float height_ = 0;
};
