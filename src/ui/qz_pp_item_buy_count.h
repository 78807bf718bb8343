/*
 * Adds a count to the purchase popup, with a total that follows it.
 */
#pragma once

#include "ui/qz_pp_item_buy.h"

// Buying several at once.
class QZPpItemBuyCount : public QZPpItemBuy {
public:
    void Open(const nGoods& goods, const nGoods& price, CountSteps steps, PopupText text,
              SpriteRef face = {});
    // Both unit values are for a count of 1; they are multiplied here.
    void SetCount(int count, int unitCount, int unitPrice);
    void Bind(Binder& bind) override;

private:
    Label* txtTotalCount = nullptr;
};
