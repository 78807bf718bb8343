#pragma once

#include <vector>

#include "data/records/goods.h"

namespace MergedGoods {

// Adds to a list in which equal goods stand once.
void Add(std::vector<nGoods>& list, const nGoods& goods);

}  // namespace MergedGoods
