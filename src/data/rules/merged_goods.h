#pragma once

#include <vector>

#include "data/records/goods.h"

namespace MergedGoods {

// Adds goods to a list that holds each kind once, by adding up the counts.
void Add(std::vector<nGoods>& list, const nGoods& goods);

}  // namespace MergedGoods
