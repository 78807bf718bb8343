#pragma once

#include <string>

#include "engine/base/fields.h"

// The start of the game that has written a copy of the player, and the earlier start whose save it had
// loaded. Each start has a unique name, even if it uses copied save files.
struct cOrigin {
    std::string start;
    std::string after;
    FIELDS(start, after)

    static constexpr const char* PrefsKey = "Origin";
};
