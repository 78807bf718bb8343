#pragma once

#include "engine/scene/component.h"

// Reads the device's back key, which closes the topmost view. If none is open, it asks whether to leave the
// battle or the game.
class BackKey : public Component {
public:
    void Frame() override;

private:
    float ignoredSeconds_ = 1;  // Real seconds during which the key is ignored.
};
