/*
 * Fills the scene's one popup for using an item or converting it into other goods. Open finds it,
 * lets Draw set up the tiles, the arrow and the count picker, and then shows it. In a conversion
 * with a count range, each change of the picker leads to ShowAmounts, which rewrites the amounts
 * on the tiles. The action of the "yes" button reads the same picker.
 */
#include "ui/popups/item_use_popup.h"

#include <algorithm>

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
    bind.Part("tiles/result", results_[0]);
    bind.Part("tiles/result2", results_[1]);
    bind.Part("tiles/result3", results_[2]);
    bind.Part("count", count_);
}

void ItemUsePopup::Open(const ItemUse& use, PopupText text) {
    auto* popup = PopupLayer::Find<ItemUsePopup>();
    if (!popup) return;
    popup->Draw(use);
    // The count is read when the action runs, not when the popup opens, so onConfirm gets what the
    // player has selected by then.
    if (use.onConfirm) text.yes = [popup, onConfirm = use.onConfirm] { onConfirm(popup->count_->Count()); };
    popup->Show(std::move(text), ItemDefaults);
}

void ItemUsePopup::Draw(const ItemUse& use) {
    // The results are checked first: without them the mode is UseItem even if countRange is set,
    // and the amounts aren't multiplied.
    mode_ = use.results.empty() ? UseItem : use.countRange ? ConvertSeveral : ConvertOne;
    // Armor needs SetData, too, because a tap on the tile explains the goods that SetData has set.
    used_->SetData(use.armor ? nGoods(use.armor->type, use.armor->id, 1) : use.used);
    if (use.armor) used_->SetArmor(*use.armor);
    used_->SetCornerText(use.usedNote);

    arrow_->SetActive(!use.results.empty());
    for (size_t i = 0; i < results_.size(); ++i) {
        const bool shown = i < use.results.size();
        results_[i]->object->SetActive(shown);
        if (shown) results_[i]->SetData(use.results[i]);
    }
    results_[0]->SetCornerText(use.resultNote);

    // The popup is reused. A callback from an earlier opening would write the amounts of the goods
    // that it captured then.
    count_->onChange = nullptr;
    if (mode_ == ConvertSeveral)
        count_->onChange = [this, used = use.used, results = use.results] { ShowAmounts(used, results); };
    count_->object->SetActive(use.countRange.has_value());
    count_->Show(use.countRange.value_or(CountRange{}));
    // The tiles still show the amounts for a count of 1, so they are drawn once for the picker's
    // initial count.
    if (count_->onChange) count_->onChange();
    SetHeight(use.countRange ? 620 : 440);
}

void ItemUsePopup::ShowAmounts(const nGoods& used, const std::vector<nGoods>& results) {
    const auto show = [this](GoodsItem& tile, const nGoods& goods) {
        // Goods with an amount of 20 and a selected count of 3 show the text for 60.
        tile.SetCount(GoodsLook::AmountText(goods.propertyType, goods.propertyId,
                                            goods.propertyCount * BigInt(count_->Count())));
    };
    show(*used_, used);
    for (size_t i = 0; i < std::min(results.size(), results_.size()); ++i) show(*results_[i], results[i]);
}
