#pragma once

#include "engine/scene/component.h"

// Reads the device's back key: it closes the topmost view, and with none left it is the way out of the battle
// or the game.
class BackKey : public Component {
public:
    void Frame() override;

private:
    float deaf_ = 1;  // real seconds during which the key isn't read
};
