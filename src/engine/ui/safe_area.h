#pragma once

#include "engine/scene/object.h"

// Keeps its object clear of camera holes and round corners: the object is placed as if its parent ended where
// the screen's safe area does.
class SafeArea : public Component {
public:
    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    Vec2 low_, high_;  // Points that are taken off at the parent's corners.
};
