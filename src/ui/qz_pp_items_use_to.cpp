/*
 * Shows several materials, the item they are used with and the result. Open fills in the goods;
 * SetCount then writes the owned and needed amounts on the materials and sets whether yes can be
 * pressed.
 */
#include "ui/qz_pp_items_use_to.h"

#include "core/format_string.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods_item.h"
#include "ui/goods_row.h"
#include "ui/part_of.h"

REGISTER_COMPONENT(QZPpItemsUseTo)

void QZPpItemsUseTo::Bind(Binder& bind) {
    BindItem(bind, "GoodsItemUse", "txtMsg");
    bind.Part("GoodsItemTo", goodsItemTo);
    bind.Parts("uses", goodsItemUses);
}

void QZPpItemsUseTo::Open(const std::vector<nGoods>& materials, const nGoods& use, const nGoods& to,
                          PopupText text) {
    ShowGoods(goodsItemUses, materials);
    goodsItemTo->SetData(to);
    OpenItem(use, std::move(text));
}

void QZPpItemsUseTo::SetCount(const std::vector<int>& have, const std::vector<int>& need) {
    bool enough = true;
    // The shortest of the three lists sets the limit, so no index runs past an end. Materials
    // beyond it don't affect the yes button.
    for (size_t i = 0; i < std::min({goodsItemUses.size(), have.size(), need.size()}); ++i) {
        PartOf<Label>(*goodsItemUses[i]->object, "txtUse")
            .SetText(FormatString::TextCntPerRed(have[i], need[i]));
        // One shortage decides: have {5, 2} and need {3, 4} give true, then false, and yes is
        // disabled.
        enough &= have[i] >= need[i];
    }
    EnableYes(enough);
}

void QZPpItemsUseTo::SetLT(std::string use, std::string to) {
    item_->SetLT(std::move(use));
    goodsItemTo->SetLT(std::move(to));
}
