#pragma once

#include "ui/kit/list_row.h"

class GoodsItem;

// A row of the rewards that a selection box offers.
class ItemSelectRow : public ListRow {
public:
    void SetData(int row) override;
    void Bind(Binder& bind) override;

private:
    void OnBtnSelect(int column);
    std::vector<GoodsItem*> goodsItems;
};
