#pragma once

#include "data/records/player.h"

// Returns whether there is a loadout with this index.
inline bool IsLoadoutIndex(int index) {
    return index >= 0 && index < std::ssize(Presets<6>());
}
