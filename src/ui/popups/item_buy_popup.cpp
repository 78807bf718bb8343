#include "ui/popups/item_buy_popup.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "data/records/goods.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ItemBuyPopup)

void ItemBuyPopup::Bind(Binder& bind) {
    BindItem(bind, "GoodsItem", {});
    bind.Part("btnYes", btnYes);
    bind.Part("btnYes/icon", imgBuyIcon);
    bind.Part("txtName", txtName);
}

void ItemBuyPopup::Open(const nGoods& goods, const nGoods& price, PopupText text, SpriteRef face) {
    Button::Face& own = btnYes->OwnFace();
    if (!usualFace_.graphic) usualFace_ = own;
    own = usualFace_;
    if (face) own.normalSprite = own.pressedSprite = std::move(face);
    btnYes->Refresh();
    imgBuyIcon->SetSprite(Assets::GetIcon(price.propertyType, price.propertyId));
    txtName->SetText(FormatString::GetGoodsName(goods.propertyType, goods.propertyId));
    OpenItem(goods, std::move(text));
    ShowPrice(price.propertyCount);
}

void ItemBuyPopup::ShowPrice(const BigInt& price) {
    txtBtnYes->SetText(FormatString::TextInt(price));
}
