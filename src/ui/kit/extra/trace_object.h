#pragma once

#include "engine/scene/object.h"

// Follows another object in the world: at once, or by a fraction of the distance each frame. Not used by the
// game today.
class TraceObject : public Component {
public:
    float heightAbove = 0;
    float fractionPerFrame = 1;  // 0 to 1

    void SetTarget(Object* target) { target_ = target; }
    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    Ref<Object> target_;
};
