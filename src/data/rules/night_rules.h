#pragma once

#include <cstddef>
#include <vector>

#include "data/records/night_survival.h"

// What client and server both work out about a night's survival and its potions.
namespace NightRules {

using PotionPath = std::vector<int>;  // cells from the center on, -1 is an empty place

// Returns the grade from 1. It is one beyond the table if there are more kills than its last row asks.
int Grade(const std::vector<HordeNightRew>& rewards, int kills);

// An end cell lies at that place, counted from the path's end.
bool EndsAt(const PotionPath& path, size_t fromEnd, int endCell);
bool IsComplete(const PotionPath& path, int endCell);  // full, or an end cell was reached early
// The cells that may follow at that place: first the center, then all neighbors that the path hasn't
// crossed.
std::vector<int> NextCells(const PotionPath& path, int place);

}  // namespace NightRules
