/*
 * Adds a count, and the totals that follow from it, to the purchase popup. The popup doesn't work
 * out the count: the step actions go to the caller, who answers with SetCount.
 */
#include "ui/popups/item_buy_count_popup.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/big_int.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ItemBuyCountPopup)

void ItemBuyCountPopup::Bind(Binder& bind) {
    ItemBuyPopup::Bind(bind);
    BindCount(bind, "groupControl/count/txtCount");
    bind.Part("txtTotalCount", txtTotalCount);
}

void ItemBuyCountPopup::Open(const nGoods& goods, const nGoods& price, CountSteps steps, PopupText text,
                             SpriteRef face) {
    steps_ = std::move(steps);
    ItemBuyPopup::Open(goods, price, std::move(text), std::move(face));
}

void ItemBuyCountPopup::SetCount(int count, int unitCount, int unitPrice) {
    ShowCount(count);
    // Multiplied as int64_t, since 50000 pieces times 50000 is 2500000000, too much for an int.
    // The price below is treated alike.
    txtTotalCount->SetText(
        FormatString::StringFormat(LocalizationText::GetText("shopbuycnt"), int64_t{unitCount} * count));
    ShowPrice(int64_t{unitPrice} * count);
}
