/*
 * Asks whether to use an item, either with controls for the count or, for a single armor, without
 * them. Both ways set the controls and steps before OpenItem.
 */
#include "ui/qz_pp_item_use.h"

#include "core/format_string.h"
#include "data/records/armor.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods_item.h"

REGISTER_COMPONENT(QZPpItemUse)

void QZPpItemUse::Bind(Binder& bind) {
    BindItem(bind, "GoodsItemUse", "txtMsg");
    bind.Part("groupControl", groupControl);
    BindCount(bind, "groupControl/count/txtCount");
}

void QZPpItemUse::ShowControl(bool shown) {
    groupControl->SetActive(shown);
    // Without the controls the popup is 80 units lower.
    object->SetSize({840, shown ? 444.f : 364.f});
}

void QZPpItemUse::Open(const nGoods& use, CountSteps steps, PopupText text) {
    ShowControl(true);
    steps_ = std::move(steps);
    OpenItem(use, std::move(text));
}

void QZPpItemUse::OpenSimple(const cArmor& use, PopupText text) {
    ShowControl(false);
    steps_ = {};
    OpenItem(nGoods(use.type, use.id, 1), std::move(text));
    // OpenItem gets only the type, the id and a count of 1, so rarity, grade and level have to be
    // set after it.
    item_->SetGoodsRarity(use.type, use.id, use.rarity, use.grade);
    item_->SetCount(FormatString::TextLv(use.lv));
}

void QZPpItemUse::SetLT(std::string use) {
    item_->SetLT(std::move(use));
}
