#pragma once

#include "data/records/player.h"

// Returns whether there is a loadout with this index.
inline bool IsFullSet(int index) {
    return index >= 0 && index < std::ssize(Presets<6>());
}
