#pragma once

#include <vector>

#include "ui/qz_pp_item.h"

// Turning several materials into one thing; yes only works when there is enough of each.
class QZPpItemsUseTo : public QZPpItem {
public:
    void Open(const std::vector<nGoods>& materials, const nGoods& use, const nGoods& to, PopupText text);
    void SetCount(const std::vector<int>& have, const std::vector<int>& need);
    void SetLT(std::string use, std::string to);
    void Bind(Binder& bind) override;

private:
    GoodsItem* goodsItemTo = nullptr;
    std::vector<GoodsItem*> goodsItemUses;
};
