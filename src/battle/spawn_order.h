#pragma once

#include <vector>

#include "combat/fighters/status.h"
#include "engine/base/geometry.h"

// Slots of the field that wear one figure.
struct SlotRange {
    int first = 0, count = 0;
};

// One monster that is to come.
struct SpawnOrder {
    SlotRange slots;  // it takes the first free one
    FighterStatus status;
    int group = 0;  // an eMonsterType
    Vec2 position;
    float waits = 0;  // seconds in which it can neither act nor be hurt
};
using SpawnOrders = std::vector<SpawnOrder>;
