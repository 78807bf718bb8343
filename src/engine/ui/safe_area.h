#pragma once

#include "engine/scene/object.h"

// Keeps its object clear of camera holes and round corners: it is placed as if its parent ended where the
// screen's safe area does.
class SafeArea : public Component {
public:
    void Shown() override { Follow(); }
    void LateFrame() override { Follow(); }

private:
    void Follow();
    Vec2 low_, high_;  // what is taken off the parent's lower left and upper right corner just now
};
