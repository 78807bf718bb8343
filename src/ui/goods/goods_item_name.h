#pragma once

#include "ui/goods/goods_item.h"

// A goods tile with the name below. After SetShowsAwakening it shows a skill's old and new awakening level
// instead.
class GoodsItemName : public GoodsItem {
public:
    void SetGoods(int type, int id, const BigInt& count) override;
    void ReleaseData() override;
    void Bind(Binder& bind) override;

private:
    Label* name_ = nullptr;
};
