#pragma once

#include <string>

#include "engine/base/fields.h"

// Names the start of the game that has written a copy of the player. Each start has a unique name, even if it
// uses copied save files.
struct cOrigin {
    std::string start;
    std::string after;  // The start that had saved last on the server when this one loaded the player.
    FIELDS(start, after)

    static constexpr const char* PrefsKey = "Origin";
};
