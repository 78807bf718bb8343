#include "ui/popups/item_use_popup.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(ItemUsePopup)

void ItemUsePopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("tiles/used", used_);
    bind.Part("tiles/arrow", arrow_);
    bind.Part("tiles/result", result_);
    bind.Part("count", count_);
}

void ItemUsePopup::Open(const ItemUse& use, PopupText text) {
    auto* popup = PopupLayer::Find<ItemUsePopup>();
    if (!popup) return;
    popup->Draw(use);
    if (use.confirmed) text.yes = [popup, confirmed = use.confirmed] { confirmed(popup->count_->Count()); };
    popup->Show(std::move(text), UseDefaults);
}

void ItemUsePopup::Draw(const ItemUse& use) {
    form_ = !use.result ? Uses : use.count ? TurnsSeveral : TurnsOne;
    used_->SetData(use.armor ? nGoods(use.armor->type, use.armor->id, 1) : use.used);
    if (use.armor) {
        used_->SetGoodsRarity(use.armor->type, use.armor->id, use.armor->rarity, use.armor->grade);
        used_->SetCount(FormatString::TextLevel(use.armor->lv));
    }
    used_->SetCorner(use.usedNote);

    arrow_->SetActive(use.result.has_value());
    result_->object->SetActive(use.result.has_value());
    if (use.result) result_->SetData(*use.result);
    result_->SetCorner(use.resultNote);

    count_->onChange = nullptr;
    if (form_ == TurnsSeveral)
        count_->onChange = [this, used = use.used, result = *use.result] { ShowAmounts(used, result); };
    count_->object->SetActive(use.count.has_value());
    count_->Offer(use.count.value_or(CountRange{}));
    SetHeight(use.count ? 620 : 440);
}

void ItemUsePopup::ShowAmounts(const nGoods& used, const nGoods& result) {
    for (const auto& [tile, goods] : {std::pair(used_, &used), std::pair(result_, &result)})
        tile->SetCount(GoodsLook::AmountText(goods->propertyType, goods->propertyId,
                                             goods->propertyCount * BigInt(count_->Count())));
}
