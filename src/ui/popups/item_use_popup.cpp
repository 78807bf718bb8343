#include "ui/popups/item_use_popup.h"

#include "core/format_string.h"
#include "data/records/armor.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(ItemUsePopup)

void ItemUsePopup::Bind(Binder& bind) {
    BindItem(bind, "GoodsItemUse", "txtMsg");
    bind.Part("groupControl", groupControl);
    BindCount(bind, "groupControl/count/txtCount");
}

void ItemUsePopup::ShowControl(bool shown) {
    groupControl->SetActive(shown);
    object->SetSize({840, shown ? 444.f : 364.f});
}

void ItemUsePopup::Open(const nGoods& use, CountSteps steps, PopupText text) {
    ShowControl(true);
    steps_ = std::move(steps);
    OpenItem(use, std::move(text));
}

void ItemUsePopup::OpenSimple(const cArmor& use, PopupText text) {
    ShowControl(false);
    steps_ = {};
    OpenItem(nGoods(use.type, use.id, 1), std::move(text));
    item_->SetGoodsRarity(use.type, use.id, use.rarity, use.grade);
    item_->SetCount(FormatString::TextLevel(use.lv));
}

void ItemUsePopup::SetLT(std::string use) {
    item_->SetLT(std::move(use));
}
