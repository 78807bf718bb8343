#pragma once

#include <vector>

#include "data/records/goods.h"

namespace MergedGoods {

// Adds goods to a list. If the list already contains them, increases their count.
void Add(std::vector<nGoods>& list, const nGoods& goods);

}  // namespace MergedGoods
