#pragma once

#include "engine/scene/component.h"

// Makes the pictures below it as high as the screen, whose shape may change, in their own shape.
class Backdrop : public Component {
public:
    void LateFrame() override;
};
