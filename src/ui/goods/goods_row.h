#pragma once

#include <vector>

class GoodsItem;
struct nGoods;

// Shows goods in a row of icons. Icons that are left over hide; goods beyond the last icon aren't shown.
void ShowGoods(const std::vector<GoodsItem*>& icons, const std::vector<nGoods>& goods);
