#include "session/claim.h"

#include <algorithm>

#include "ui/popups/goods_popup.h"

void ShowReceived(const std::vector<nGoods>& goods, std::string title) {
    std::vector<nGoods> merged;
    for (const nGoods& one : goods) {
        const auto same = std::ranges::find_if(merged, [&one](const nGoods& other) {
            return other.propertyType == one.propertyType && other.propertyId == one.propertyId;
        });
        if (same == merged.end())
            merged.push_back(one);
        else
            same->propertyCount += one.propertyCount;
    }
    if (!merged.empty()) GoodsPopup::Open(merged, {.title = std::move(title)});
}
