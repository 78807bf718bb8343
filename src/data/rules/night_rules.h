#pragma once

#include <cstddef>
#include <vector>

#include "data/records/night_survival.h"

// The rules for Horde Night and its potions, which client and server share.
namespace NightRules {

// A potion's path on the board of hexagons: the center and the cells after it. An empty step is -1.
using PotionPath = std::vector<int>;

// Returns the grade for a number of kills; the first one is 1. With more kills than in the last row, it is
// one more than there are rows.
int Grade(const std::vector<HordeNightRew>& rewards, int kills);

// Returns whether a step of the path is an end cell. `stepFromEnd` is 1 for the last step and 2 for the
// one before it. End cells are numbered from `firstEndCell` on.
bool HasEndCellAt(const PotionPath& path, size_t stepFromEnd, int firstEndCell);
// Returns whether all steps are taken, or the path has reached an end cell earlier.
bool IsComplete(const PotionPath& path, int firstEndCell);
// Returns the cells that can be the path's next step. `step` is the number of steps that are taken already.
// The first step is the center. All others are neighbors of the last cell that aren't on the path yet.
std::vector<int> NextCells(const PotionPath& path, int step);

}  // namespace NightRules
