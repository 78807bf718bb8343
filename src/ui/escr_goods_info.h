#pragma once

#include "ui/e_scr_cell.h"

class GoodsItem;

// A row of what the player can hold; what there is none of is shut off.
class EscrGoodsInfo : public EScrCell {
public:
    void SetData(int first) override;
    void Bind(Binder& bind) override;

private:
    void SelectItem(int slot);
    std::vector<GoodsItem*> goodsItems;
};
