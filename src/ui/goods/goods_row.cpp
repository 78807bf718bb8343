/*
 * Fills the icons in order from the goods, activating an icon before it gets its data.
 */
#include "ui/goods/goods_row.h"

#include "data/records/goods.h"
#include "ui/goods/goods_item.h"

void ShowGoods(const std::vector<GoodsItem*>& icons, const std::vector<nGoods>& goods) {
    for (size_t i = 0; i < icons.size(); ++i) {
        icons[i]->object->SetActive(i < goods.size());
        if (i < goods.size()) icons[i]->SetData(goods[i]);
    }
}
