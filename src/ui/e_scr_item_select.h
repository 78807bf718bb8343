#pragma once

#include "ui/e_scr_cell.h"

class GoodsItem;

// A row of the rewards that a selection box offers.
class EScrItemSelect : public EScrCell {
public:
    void SetData(int row) override;
    void Bind(Binder& bind) override;

private:
    void OnBtnSelect(int column);
    std::vector<GoodsItem*> goodsItems;
};
