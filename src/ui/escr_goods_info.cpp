/*
 * Shows consecutive goods, one a slot, counted from the row's first number, and passes a press on
 * as the number of the chosen one.
 */
#include "ui/escr_goods_info.h"

#include "data/store/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/global_btn_sound.h"
#include "ui/goods_info.h"
#include "ui/goods_item.h"
#include "ui/part_of.h"

REGISTER_COMPONENT(EscrGoodsInfo)

void EscrGoodsInfo::Bind(Binder& bind) {
    bind.Parts("", goodsItems);
    bind.On("SelectItem", this, &EscrGoodsInfo::SelectItem);
}

void EscrGoodsInfo::SetData(int first) {
    itemID = first;
    for (size_t slot = 0; slot < goodsItems.size(); ++slot) {
        GoodsItem& item = *goodsItems[slot];
        // In a row that starts at 10, slot 2 shows number 12. Slots without goods are hidden.
        const int n = first + static_cast<int>(slot);
        const GoodsData* goods = GoodsInfo::SGetGoodsData(n, iType);
        item.object->SetActive(goods != nullptr);
        if (!goods) continue;
        const BigInt held = DataHandler::GetGoodsCount(goods->goodsType, goods->goodsId);
        item.SetGoods(goods->goodsType, goods->goodsId, held);
        // Goods the player has none of are still shown, but with the lock.
        PartOf(*item.object, "lock").SetActive(held <= 0);
        PartOf(*item.object, "select").SetActive(n == GoodsInfo::SGetItemNum());
    }
}

void EscrGoodsInfo::SelectItem(int slot) {
    GlobalBtnSound::SFXBtnPress();
    // The same sum as in SetData, so the pressed slot selects what it shows.
    GoodsInfo::SSetItemNum(itemID + slot);
}
