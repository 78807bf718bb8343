#pragma once

#include "engine/scene/object.h"

// Goes with another object in the world: at once, or by a share of the distance each frame.
// Not used by the game today.
class TraceObject : public Component {
public:
    float offset = 0;  // above it
    float share = 1;

    void SetTarget(Object* target) { target_ = target; }
    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    Ref<Object> target_;
};
