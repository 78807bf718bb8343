#pragma once

#include "engine/base/hold.h"

// How often the game draws: as the settings say, and seldom while nobody looks.
class FrameRate {
public:
    static void Apply();  // at the start, and after a change of the settings

    [[nodiscard]] static Hold KeepLowest();
};
