#pragma once

#include <vector>

#include "ui/popups/item_popup.h"

// Turning several materials into one thing; yes only works when there is enough of each.
class ItemsUseToPopup : public ItemPopup {
public:
    void Open(const std::vector<nGoods>& materials, const nGoods& use, const nGoods& to, PopupText text);
    void SetCount(const std::vector<int>& have, const std::vector<int>& need);
    void SetLT(std::string use, std::string to);
    void Bind(Binder& bind) override;

private:
    GoodsItem* goodsItemTo = nullptr;
    std::vector<GoodsItem*> goodsItemUses;
};
