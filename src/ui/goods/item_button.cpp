/*
 * Opens the goods info popup for a stored type and id when pressed. The pair comes from bound
 * values or from SetItem.
 */
#include "ui/goods/item_button.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(ItemButton)

void ItemButton::Bind(Binder& bind) {
    bind.Value("itype", itype);
    bind.Value("icode", icode);
    bind.On("BtnPress", this, &ItemButton::BtnPress);
}

void ItemButton::SetItem(int type, int id) {
    itype = type;
    icode = id;
}

void ItemButton::BtnPress() {
    GoodsInfoPopup::Open(itype, icode);
}
