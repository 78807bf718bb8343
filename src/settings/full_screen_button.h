#pragma once

#include "engine/scene/component.h"

// Lets the button on the same object turn full screen on and off.
class FullScreenButton : public Component {
public:
    void Created() override;
};
