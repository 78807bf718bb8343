/*
 * Sells several units of an offer at once. Open keeps the steps for changing the count, and
 * SetCount redraws the count, the total amount and the price together.
 */
#include "ui/qz_pp_item_buy_count.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/base/big_int.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(QZPpItemBuyCount)

void QZPpItemBuyCount::Bind(Binder& bind) {
    QZPpItemBuy::Bind(bind);
    BindCount(bind, "groupControl/count/txtCount");
    bind.Part("txtTotalCount", txtTotalCount);
}

void QZPpItemBuyCount::Open(const nGoods& goods, const nGoods& price, CountSteps steps, PopupText text,
                            SpriteRef face) {
    steps_ = std::move(steps);
    QZPpItemBuy::Open(goods, price, std::move(text), std::move(face));
}

void QZPpItemBuyCount::SetCount(int count, int unitCount, int unitPrice) {
    ShowCount(count);
    // With a unitCount of 5 and a count of 3, the text gets 15.
    txtTotalCount->SetText(
        FormatString::StringFormat(LocalizationText::GetText("shopbuycnt"), int64_t{unitCount} * count));
    // The product is computed in 64 bits: 50,000 * 50,000 is 2,500,000,000, which a 32-bit int
    // can't hold.
    ShowPrice(int64_t{unitPrice} * count);
}
