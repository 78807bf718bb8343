#pragma once

#include "engine/scene/object.h"

// Moves an effect along a closed path again and again, also while game time is stopped.
class PathFollower : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override { Frame(); }
    void Frame() override;

private:
    Object* corners_ = nullptr;  // Its children are the path's corners.
    int cornerIndex_ = 0;        // The corner at which the current side begins.
    float roundSeconds_ = 1;     // Seconds for the whole path.
    float sideElapsed_ = 0;      // Seconds.
};
