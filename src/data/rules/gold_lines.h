#pragma once

#include <vector>

#include "data/records/shapes.h"

// How the levels that gold buys are stored. The lines of rates, from armor piercing on, have five levels
// where they first had one, so their levels of today are stored under numbers of their own: a player who has
// only older ones keeps what they gave.
namespace GoldLines {

std::vector<nIdLv> FromStored(const std::vector<nIdLv>& stored);  // one row a line, by the lines' ids
std::vector<nIdLv> ToStored(std::vector<nIdLv> levels);

}  // namespace GoldLines
