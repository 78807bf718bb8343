#pragma once

#include <string>

#include "engine/base/fields.h"

// Where a copy of the player comes from: the start of the game that wrote it, and the one whose save that
// start went on from. Each start has a name of its own, also one with a copy of another's files.
struct cOrigin {
    std::string start;
    std::string after;
    FIELDS(start, after)

    static constexpr const char* PrefsKey = "Origin";
};
