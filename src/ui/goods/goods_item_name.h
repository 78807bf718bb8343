#pragma once

#include "ui/goods/goods_item.h"

// A goods icon with its name below, or with the levels between which a skill was awakened.
class GoodsItemName : public GoodsItem {
public:
    void SetGoods(int type, int id, const BigInt& count, bool isNew = false) override;
    void ReleaseData() override;
    void Bind(Binder& bind) override;

private:
    Label* name_ = nullptr;
};
