/*
 * Shows several materials, an item and the goods that they turn into. Open fills the tiles, and
 * SetCount writes the owned and needed amounts on the material tiles and enables or disables
 * "yes". Tiles and amounts belong together by their index.
 */
#include "ui/popups/items_use_to_popup.h"

#include "core/format_string.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_row.h"
#include "ui/kit/part_of.h"

REGISTER_COMPONENT(ItemsUseToPopup)

void ItemsUseToPopup::Bind(Binder& bind) {
    BindItem(bind, "GoodsItemUse", "txtMsg");
    bind.Part("GoodsItemTo", goodsItemTo);
    bind.Parts("uses", goodsItemUses);
}

void ItemsUseToPopup::Open(const std::vector<nGoods>& materials, const nGoods& use, const nGoods& to,
                           PopupText text) {
    ShowGoods(goodsItemUses, materials);
    goodsItemTo->SetData(to);
    OpenItem(use, std::move(text));
}

void ItemsUseToPopup::SetCount(const std::vector<int>& have, const std::vector<int>& need) {
    bool enough = true;
    // The shortest of the three lists sets the limit. A tile or an amount without a partner is
    // skipped and has no effect on "yes".
    for (size_t i = 0; i < std::min({goodsItemUses.size(), have.size(), need.size()}); ++i) {
        PartOf<Label>(*goodsItemUses[i]->object, "txtUse")
            .SetText(FormatString::TextCountPerRed(have[i], need[i]));
        // One shortage is enough: with {5, 2} owned and {3, 4} needed, the second material
        // disables "yes".
        enough &= have[i] >= need[i];
    }
    EnableYes(enough);
}

void ItemsUseToPopup::SetLT(std::string use, std::string to) {
    item_->SetLT(std::move(use));
    goodsItemTo->SetLT(std::move(to));
}
