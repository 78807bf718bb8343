/*
 * Writes the gold and gem amounts into two labels, first when created and then at each
 * Change::Currency.
 */
#include "main_layer/goods_bar.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/goods.h"

REGISTER_COMPONENT(GoodsBar)

void GoodsBar::Bind(Binder& bind) {
    bind.Part("gold/goodsText", gold_);
    bind.Part("gems/goodsText", gems_);
}

void GoodsBar::Created() {
    Refresh();
    // The listener's argument isn't needed, because Refresh reads both amounts from the store
    // again.
    currencyListener_ = Changes::Listen(Change::Currency, [this](int) { Refresh(); });
}

void GoodsBar::Refresh() {
    gold_->SetText(FormatString::TextBigNumber(DataHandler::Goods->gold));
    gems_->SetText(FormatString::TextInt(DataHandler::GetGems()));
}
