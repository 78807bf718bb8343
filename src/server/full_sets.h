#pragma once

#include "data/records/player.h"

// Whether a client names one of its player's full sets, which count from 0.
inline bool IsFullSet(int set) {
    return set >= 0 && set < std::ssize(Presets<6>());
}
