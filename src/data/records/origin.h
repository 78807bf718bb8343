#pragma once

#include <string>

#include "engine/base/fields.h"

// The origin of a copy of the player: the start of the game that wrote it, and the earlier start whose save
// it continued. Each start has a name of its own, also one with a copy of another's files.
struct cOrigin {
    std::string start;
    std::string after;
    FIELDS(start, after)

    static constexpr const char* PrefsKey = "Origin";
};
