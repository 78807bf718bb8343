/*
 * Shows the currencies or tickets of the player on a shelf, with details of the selected one.
 * Entering a tab loads its list into goods_, which the tiles and the detail pane both index by
 * position.
 */
#include "ui/main/holdings_screen.h"

#include "data/store/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_detail.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/shelf.h"

REGISTER_COMPONENT(HoldingsScreen)

void HoldingsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/shelf", shelf_);
    bind.Part("sheet/pane/detail", detail_);
    shelf_->onSelect = [this](int) { Refresh(); };
}

void HoldingsScreen::TabEntered() {
    goods_ = Tab() == Currencies ? GoodsData::LoadCurrencyData() : GoodsData::LoadTicketData();
    shelf_->Show<GoodsItem>(std::ssize(goods_), [this](GoodsItem& tile, int n) {
        const BigInt held = DataHandler::GetGoodsCount(goods_[n].goodsType, goods_[n].goodsId);
        tile.SetGoods(goods_[n].goodsType, goods_[n].goodsId, held);
        tile.SetMarks({.locked = held <= 0});
    });
    // Draw reads goods_ at the shelf's selection, so a new list starts at its first entry.
    shelf_->Select(0);
}

void HoldingsScreen::Draw() {
    shelf_->Redraw();
    detail_->Show(goods_[shelf_->Selected()]);
}
