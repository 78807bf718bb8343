/*
 * Builds a merged copy of the goods for the popup; an empty list opens none.
 */
#include "session/claim.h"

#include "data/rules/merged_goods.h"
#include "ui/popups/goods_popup.h"

void ShowReceivedGoods(const std::vector<nGoods>& goods, std::string title) {
    std::vector<nGoods> merged;
    for (const nGoods& item : goods) MergedGoods::Add(merged, item);
    if (!merged.empty()) GoodsPopup::Open(merged, {.title = std::move(title)});
}
