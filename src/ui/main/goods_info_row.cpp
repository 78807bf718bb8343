/*
 * Fills a row of item tiles with consecutive entries of the goods list and turns a tap on a tile
 * into a selection. SetData stores the number of the row's first entry, and SelectItem adds the
 * tapped slot to it.
 */
#include "ui/main/goods_info_row.h"

#include "data/store/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/part_of.h"
#include "ui/main/holdings_screen.h"

REGISTER_COMPONENT(GoodsInfoRow)

void GoodsInfoRow::Bind(Binder& bind) {
    bind.Parts("", goodsItems);
    bind.On("SelectItem", this, &GoodsInfoRow::SelectItem);
}

void GoodsInfoRow::SetData(int first) {
    itemID = first;
    for (size_t slot = 0; slot < goodsItems.size(); ++slot) {
        GoodsItem& item = *goodsItems[slot];
        // With first = 8, slot 2 shows entry 10, and a tap on it selects 8 + 2 = 10.
        const int n = first + static_cast<int>(slot);
        const GoodsData* goods = HoldingsScreen::SGetGoodsData(n, iType);
        // A number without goods hides its tile.
        item.object->SetActive(goods != nullptr);
        if (!goods) continue;
        const BigInt held = DataHandler::GetGoodsCount(goods->goodsType, goods->goodsId);
        item.SetGoods(goods->goodsType, goods->goodsId, held);
        PartOf(*item.object, "lock").SetActive(held <= 0);
        PartOf(*item.object, "select").SetActive(n == HoldingsScreen::SGetItemNum());
    }
}

void GoodsInfoRow::SelectItem(int slot) {
    ButtonSound::SFXBtnPress();
    HoldingsScreen::SSetItemNum(itemID + slot);
}
