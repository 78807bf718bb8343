#pragma once

#include "engine/base/hold.h"

// The frames per second: as the settings say, or few while nobody looks at the game.
class FrameRate {
public:
    static void Apply();  // Call it at the start and after a change of the settings.

    [[nodiscard]] static Hold KeepLowest();
};
