#include "data/records/pvp.h"

// The missions have no rewards, and all but the first need more battles than anybody fights in a week.
dPvp dPvp::BuiltIn() {
    dPvp arena;
    for (int n = 0; n < 7; n++) arena.missions.push_back({.condValue = 100000 * n});
    arena.tier.push_back({.id = 1});
    return arena;
}
