#pragma once

#include "engine/scene/object.h"

// Keeps its object clear of camera holes and round corners: the object is placed as if its parent ended where
// the screen's safe area does.
class SafeArea : public Component {
public:
    void Shown() override { FitToScreen(); }
    void LateFrame() override { FitToScreen(); }

private:
    void FitToScreen();
    Vec2 lowerLeftInset_, upperRightInset_;  // Points from the parent's edges to the safe area.
};
