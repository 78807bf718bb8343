/*
 * Declares a purchase popup whose count is kept by the caller, who passes each new value to
 * SetCount.
 */
#pragma once

#include "ui/popups/item_buy_popup.h"

// Buying several at once.
class ItemBuyCountPopup : public ItemBuyPopup {
public:
    void Open(const nGoods& goods, const nGoods& price, CountSteps steps, PopupText text,
              SpriteRef face = {});
    void SetCount(int count, int unitCount, int unitPrice);
    void Bind(Binder& bind) override;

private:
    Label* txtTotalCount = nullptr;
};
