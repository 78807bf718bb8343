#pragma once

#include "engine/scene/component.h"

// Scales the images in it to the height of the screen, which may change, and keeps their proportions.
class Backdrop : public Component {
public:
    void LateFrame() override;
};
