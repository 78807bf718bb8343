#include "ui/popups/rarity_check_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(RarityCheckPopup)

void RarityCheckPopup::Bind(Binder& bind) {
    BindQuestion(bind, "txtDesc");
    bind.Part("GoodsItem", goodsItem);
    bind.Parts("tgls", tglRarities);
    bind.On("ToggleCheck", [this](const HandlerValue&) { Press(actionToggle); });
}

void RarityCheckPopup::Open(const nGoods& goods, int mask, Action toggled, PopupText text) {
    SetGoods(goods);
    for (size_t i = 0; i < tglRarities.size(); ++i) tglRarities[i]->Set(mask >> i & 1, false);
    actionToggle = std::move(toggled);
    GamePopup::Open(std::move(text), {"all_use", "all_use", "all_cancel"});
}

void RarityCheckPopup::SetGoods(const nGoods& goods) {
    goodsItem->SetData(goods);
}

int RarityCheckPopup::GetPopupRarityCheck() const {
    int mask = 0;
    for (size_t i = 0; i < tglRarities.size(); ++i) mask |= tglRarities[i]->On() << i;
    return mask;
}
