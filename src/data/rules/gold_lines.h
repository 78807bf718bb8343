#pragma once

#include <vector>

#include "data/records/shapes.h"

// How the levels that gold buys are stored. The lines of critical hits have many small steps where they first
// had a large one. Their levels are therefore stored under new numbers, and those under the old ones count as
// many, so that a player keeps the strength that he has paid for.
namespace GoldLines {

std::vector<nIdLv> FromStored(const std::vector<nIdLv>& stored);  // one row a line, by the lines' ids
std::vector<nIdLv> ToStored(std::vector<nIdLv> levels);

}  // namespace GoldLines
