#pragma once

#include "ui/kit/list_row.h"

class GoodsItem;

// A row of what the player can hold; what there is none of is shut off.
class GoodsInfoRow : public ListRow {
public:
    void SetData(int first) override;
    void Bind(Binder& bind) override;

private:
    void SelectItem(int slot);
    std::vector<GoodsItem*> goodsItems;
};
