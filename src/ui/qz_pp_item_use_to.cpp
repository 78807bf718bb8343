/*
 * Adds the goods that result from using an item. Each method handles this second item itself and
 * leaves the rest to QZPpItemUse.
 */
#include "ui/qz_pp_item_use_to.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods_item.h"

REGISTER_COMPONENT(QZPpItemUseTo)

void QZPpItemUseTo::Bind(Binder& bind) {
    QZPpItemUse::Bind(bind);
    bind.Part("GoodsItemTo", goodsItemTo);
}

void QZPpItemUseTo::Open(const nGoods& use, const nGoods& to, CountSteps steps, PopupText text) {
    // The result is set before the base opens the popup, so that it doesn't appear with the goods
    // of the last opening.
    goodsItemTo->SetData(to);
    QZPpItemUse::Open(use, std::move(steps), std::move(text));
}

void QZPpItemUseTo::OpenSimple(const cArmor& use, const nGoods& to, PopupText text) {
    goodsItemTo->SetData(to);
    QZPpItemUse::OpenSimple(use, std::move(text));
}

void QZPpItemUseTo::SetLT(std::string use, std::string to) {
    QZPpItemUse::SetLT(std::move(use));
    goodsItemTo->SetLT(std::move(to));
}
