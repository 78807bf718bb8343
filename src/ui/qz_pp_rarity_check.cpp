/*
 * Asks about goods together with a choice of rarities. The choice travels as a bit mask, in which
 * bit i belongs to toggle i: Open sets the toggles from it, and GetPopupRarityCheck builds it from
 * them again.
 */
#include "ui/qz_pp_rarity_check.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods_item.h"

REGISTER_COMPONENT(QZPpRarityCheck)

void QZPpRarityCheck::Bind(Binder& bind) {
    BindQuestion(bind, "txtDesc");
    bind.Part("GoodsItem", goodsItem);
    bind.Parts("tgls", tglRarities);
    // Press leaves the popup open, so the player can change several toggles before answering.
    bind.On("ToggleCheck", [this](const HandlerValue&) { Press(actionToggle); });
}

void QZPpRarityCheck::Open(const nGoods& goods, int mask, Action toggled, PopupText text) {
    SetGoods(goods);
    // A mask of 5, binary 101, turns on toggles 0 and 2.
    for (size_t i = 0; i < tglRarities.size(); ++i) tglRarities[i]->Set(mask >> i & 1, false);
    actionToggle = std::move(toggled);
    QZPopup::Open(std::move(text), {"all_use", "all_use", "all_cancel"});
}

void QZPpRarityCheck::SetGoods(const nGoods& goods) {
    goodsItem->SetData(goods);
}

int QZPpRarityCheck::GetPopupRarityCheck() const {
    int mask = 0;
    for (size_t i = 0; i < tglRarities.size(); ++i) mask |= tglRarities[i]->On() << i;
    return mask;
}
