/*
 * Fills one row of a selection popup. The popup turns row and column into an index, supplies the
 * reward and holds the selection; a press takes the same way back through SelectItem.
 */
#include "ui/e_scr_item_select.h"

#include "engine/ui/binder.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "ui/global_btn_sound.h"
#include "ui/goods_item.h"
#include "ui/part_of.h"
#include "ui/qz_pp_item_select.h"

REGISTER_COMPONENT(EScrItemSelect)

void EScrItemSelect::Bind(Binder& bind) {
    bind.Parts("", goodsItems);
    bind.On("OnBtnSelect", this, &EScrItemSelect::OnBtnSelect);
}

void EScrItemSelect::SetData(int row) {
    itemID = row;
    const auto* popup = object->GetAbove<QZPpItemSelect>();
    // The type serves as the alignment here: AlignUL puts the items at the start, others are
    // centered.
    object->Get<LayoutGroup>()->align =
        iType == QZPpItemSelect::AlignUL ? LayoutGroup::Align::Start : LayoutGroup::Align::Center;
    for (size_t column = 0; column < goodsItems.size(); ++column) {
        GoodsItem* item = goodsItems[column];
        const int index = popup->GetItemIndex(row, static_cast<int>(column));
        const nBoxRew* reward = popup->GetItemByIndex(index);
        item->object->SetActive(reward != nullptr);
        // The check for a reward keeps an empty slot from being marked, even if its index equals
        // the selected one.
        PartOf(*item->object, "select").SetActive(reward && index == popup->GetSelectedIndex());
        if (reward)
            item->SetData(*reward);
        else
            item->ReleaseData();
    }
}

void EScrItemSelect::OnBtnSelect(int column) {
    auto* popup = object->GetAbove<QZPpItemSelect>();
    GlobalBtnSound::SFXBtnPress();
    popup->SelectItem(popup->GetItemIndex(itemID, column));
}
