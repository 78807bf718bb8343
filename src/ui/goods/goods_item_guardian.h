#pragma once

#include "ui/goods/goods_item.h"

// A goods icon that stands for an item and counts how often it was taken. Scenes wire it.
class GoodsItemGuardian : public GoodsItem {
public:
    int count = 0, itemId = 0;

    void PlusCount() { ++count; }
    void SetItemId(int id) { itemId = id; }
    void Bind(Binder& bind) override;
};
