#pragma once

#include "data/records/player.h"

// Returns whether there is a loadout with this index. There are as many loadouts as sets of armor, skills or
// pets, so this also checks the index of a set.
inline bool IsLoadoutIndex(int index) {
    return index >= 0 && index < PresetCount;
}
