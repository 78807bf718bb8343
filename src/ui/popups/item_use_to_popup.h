/*
 * Extends ItemUsePopup by one tile, which shows the goods that an item or a piece of armor turns
 * into.
 */
#pragma once

#include "ui/popups/item_use_popup.h"

// Turning something into something else.
class ItemUseToPopup : public ItemUsePopup {
public:
    void Open(const nGoods& use, const nGoods& to, CountSteps steps, PopupText text);
    void OpenSimple(const cArmor& use, const nGoods& to, PopupText text);
    void SetLT(std::string use, std::string to);
    void Bind(Binder& bind) override;

private:
    GoodsItem* goodsItemTo = nullptr;
};
