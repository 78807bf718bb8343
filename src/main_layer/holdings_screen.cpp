/*
 * Lists the goods of the open tab as tiles and shows details of the selected one. TabEntered
 * rebuilds goods_ and the tiles together, because a tile's index is also its index in goods_.
 * Selecting a tile calls Refresh, and Draw uses the selected index to find the goods.
 */
#include "main_layer/holdings_screen.h"

#include "data/records/goods_kinds.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/families/goods.h"
#include "ui/goods/goods_detail.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/selectable_list.h"

REGISTER_COMPONENT(HoldingsScreen)

void HoldingsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/shelf", list_);
    bind.Part("sheet/pane/detail", detail_);
    list_->onSelect = [this](int) { Refresh(); };
}

void HoldingsScreen::TabEntered() {
    // Indexed by CurrentTab(), so the sequence must match the screen's tabs.
    constexpr GoodsKind::Holdings tabs[] = {GoodsKind::Holdings::Currencies, GoodsKind::Holdings::Tickets};
    goods_.clear();
    for (const GoodsKind& kind : GoodsKind::All())
        if (kind.holdings == tabs[CurrentTab()]) goods_.push_back(&kind);
    list_->Show<GoodsItem>(int(goods_.size()), [this](GoodsItem& tile, int index) {
        const BigInt count = DataHandler::GetGoodsCount(goods_[index]->type, goods_[index]->id);
        tile.SetGoods(goods_[index]->type, goods_[index]->id, count);
        // Goods that the player has none of keep their tile and get this mark.
        PartOf(*tile.object, "none").SetActive(count <= 0);
    });
    list_->Select(0);
}

void HoldingsScreen::Draw() {
    list_->Redraw();
    // The tab must have at least one kind of goods, since the selection indexes goods_ directly.
    const GoodsKind& selected = *goods_[list_->Selected()];
    detail_->Show(selected.type, selected.id);
}
