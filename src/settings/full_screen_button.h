#pragma once

#include "engine/scene/component.h"

// Makes the button on the same object turn the window's full screen on and off.
class FullScreenButton : public Component {
public:
    void Created() override;
};
