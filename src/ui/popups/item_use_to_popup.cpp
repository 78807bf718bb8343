/*
 * Adds a tile for the resulting goods to ItemUsePopup. Open, OpenSimple and SetLT each take care
 * of this tile and pass the rest on to the method of the same name in the base class.
 */
#include "ui/popups/item_use_to_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(ItemUseToPopup)

void ItemUseToPopup::Bind(Binder& bind) {
    // Without this call, the tiles and the count picker of the base class would stay null.
    ItemUsePopup::Bind(bind);
    bind.Part("GoodsItemTo", goodsItemTo);
}

void ItemUseToPopup::Open(const nGoods& use, const nGoods& to, CountSteps steps, PopupText text) {
    goodsItemTo->SetData(to);
    ItemUsePopup::Open(use, std::move(steps), std::move(text));
}

void ItemUseToPopup::OpenSimple(const cArmor& use, const nGoods& to, PopupText text) {
    goodsItemTo->SetData(to);
    ItemUsePopup::OpenSimple(use, std::move(text));
}

void ItemUseToPopup::SetLT(std::string use, std::string to) {
    ItemUsePopup::SetLT(std::move(use));
    goodsItemTo->SetLT(std::move(to));
}
