#pragma once

#include <vector>

#include "data/records/common_records.h"

// Converts the levels that players buy with gold from and to their stored form. Critical chance and critical
// damage now have many small levels for each large level of earlier versions. The small levels are stored
// under new ids. Levels under the old ids are converted, so that players keep the strength that they have
// paid for.
namespace GoldStatLevels {

// Returns one row for each stat in `stored`, and none for other stats.
std::vector<nIdLv> FromStored(const std::vector<nIdLv>& stored);
std::vector<nIdLv> ToStored(std::vector<nIdLv> levels);

}  // namespace GoldStatLevels
