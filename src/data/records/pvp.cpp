#include "data/records/pvp.h"

dPvp dPvp::BuiltIn() {
    dPvp arena;
    for (int n = 0; n < 7; n++) arena.missions.push_back({.condValue = 100000 * n});
    arena.tier.push_back({.id = 1});
    return arena;
}
