/*
 * Draws one row of a grid of rewards and passes taps on to the popup above it. The row keeps only
 * its number: SetData asks the popup for each tile's reward and for the selected index, and
 * OnBtnSelect turns the column back into an index in the same way.
 */
#include "ui/popups/item_select_row.h"

#include "engine/ui/binder.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/part_of.h"
#include "ui/popups/item_select_popup.h"

REGISTER_COMPONENT(ItemSelectRow)

void ItemSelectRow::Bind(Binder& bind) {
    bind.Parts("", goodsItems);
    bind.On("OnBtnSelect", this, &ItemSelectRow::OnBtnSelect);
}

void ItemSelectRow::SetData(int row) {
    // Kept for OnBtnSelect, so SetData must run before the first tap.
    itemID = row;
    const auto* popup = object->GetAbove<ItemSelectPopup>();
    object->Get<LayoutGroup>()->align =
        iType == ItemSelectPopup::AlignUL ? LayoutGroup::Align::Start : LayoutGroup::Align::Center;
    for (size_t column = 0; column < goodsItems.size(); ++column) {
        GoodsItem* item = goodsItems[column];
        const int index = popup->GetItemIndex(row, static_cast<int>(column));
        const nBoxRew* reward = popup->GetItemByIndex(index);
        item->object->SetActive(reward != nullptr);
        // Set for both cases, since the row may be filled again with other rewards. A tile without
        // a reward is never marked, whatever its index.
        PartOf(*item->object, "select").SetActive(reward && index == popup->GetSelectedIndex());
        if (reward)
            item->SetData(*reward);
        else
            item->ReleaseData();
    }
}

void ItemSelectRow::OnBtnSelect(int column) {
    auto* popup = object->GetAbove<ItemSelectPopup>();
    ButtonSound::SFXBtnPress();
    popup->SelectItem(popup->GetItemIndex(itemID, column));
}
