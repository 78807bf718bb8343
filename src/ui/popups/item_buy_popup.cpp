/*
 * Shows what a purchase brings and costs, and updates both when the count changes. Open stores the
 * purchase, shows the popup and then draws it. The count picker's onChange leads to ShowTotal,
 * which multiplies the goods and the price anew from purchase_. That record keeps the amounts of a
 * single purchase, so the totals never build on each other.
 */
#include "ui/popups/item_buy_popup.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/shop_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/shop.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(ItemBuyPopup)

void ItemBuyPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("tiles", tiles_);
    bind.Part("name", name_);
    bind.Part("total", total_);
    bind.Part("count", count_);
    bind.Part("yes/icon", currency_);
    count_->onChange = [this] { ShowTotal(); };
}

void ItemBuyPopup::Open(Purchase purchase, PopupText text) {
    auto* popup = PopupLayer::Find<ItemBuyPopup>();
    if (!popup) return;
    // Copies onConfirm before `purchase` is moved from below. The count is read only when the
    // player confirms.
    if (purchase.onConfirm)
        text.yes = [popup, onConfirm = purchase.onConfirm] { onConfirm(popup->count_->Count()); };
    // Stored before Show, so that Code() already answers for this purchase while the popup opens.
    popup->purchase_ = std::move(purchase);
    popup->Show(std::move(text), ItemDefaults);
    // Comes after Show, which resets the sprites and the text of the "yes" button; Draw puts the
    // price there.
    popup->Draw();
}

void ItemBuyPopup::Draw() {
    const auto& [goods, price, countRange, onConfirm, yesSprite, packName] = purchase_;
    const bool single = goods.size() == 1;
    name_->SetText(single ? FormatString::GetGoodsName(goods[0].propertyType, goods[0].propertyId)
                          : packName);
    currency_->SetSprite(Assets::GetIcon(price.propertyType, price.propertyId));

    if (yesSprite) SetYesSprites(yesSprite, yesSprite);

    total_->object->SetActive(countRange.has_value());
    count_->object->SetActive(countRange.has_value());
    // The picker gets a range even while it is hidden, because ShowTotal and the confirm action
    // read its count.
    count_->Show(countRange.value_or(CountRange{}));
    ShowTotal();
    SetHeight(countRange ? 620 : 410);
}

// Shows what `count` purchases bring, and marks goods that the player owns already and can't get twice.
void ItemBuyPopup::ShowGoods(int count) {
    // A copy, as the counts are multiplied in place: 50 pieces bought 3 times show 150, and
    // purchase_ still says 50.
    std::vector<nGoods> goods = purchase_.goods;
    for (nGoods& one : goods)
        if (!ShopRules::CanOwnOnlyOne(one.propertyType)) one.propertyCount *= count;
    FitTiles(int(goods.size()));
    tiles_->Show(goods);
    for (size_t i = 0; i < goods.size(); ++i)
        if (DataHandler::OwnsPermanently(goods[i])) tiles_->Tile(i).SetClaimed();
}

// Makes the tiles as large as there is room, in one row or two.
void ItemBuyPopup::FitTiles(int count) {
    constexpr int maxTilesInRow = 7;
    auto& layout = *tiles_->object->Get<LayoutGroup>();
    const int rows = count > maxTilesInRow ? 2 : 1;
    // Rounds up, so 9 goods in 2 rows get 5 columns. An empty list still gets one column, which
    // keeps `share` from dividing by 0.
    layout.columns = std::max((count + rows - 1) / rows, 1);
    // There is one gap fewer than tiles, so one gap is added before dividing: a length of 430 with
    // gaps of 10 gives 4 tiles 440 / 4 - 10 = 100 each.
    const auto share = [](float length, float gap, int tiles) { return (length + gap) / float(tiles) - gap; };
    const Vec2 room = layout.object->LocalRect().Size();
    // The smaller side is taken, so that the square tiles fit both across and down.
    const float side =
        std::min(share(room.x, layout.spacing.x, layout.columns), share(room.y, layout.spacing.y, rows));
    layout.cellSize = {side, side};
}

void ItemBuyPopup::ShowTotal() {
    const int count = count_->Count();
    ShowGoods(count);
    // Packs are counted by purchases, single goods by pieces.
    const auto& goods = purchase_.goods;
    // One kind of goods with 50 pieces, bought 3 times, shows 150; a pack bought 3 times shows 3.
    const std::string pieces =
        FormatString::TextInt(goods.size() == 1 ? goods[0].propertyCount * count : BigInt(count));
    total_->SetText(Text::Format(LocalizationText::GetText("shopbuycnt"), pieces));
    // Must be set before the icon is moved, as its position depends on the width of this text.
    yes_->SetText(FormatString::TextInt(purchase_.price.propertyCount * count));
    // Centers the currency's icon and the price on the button.
    currency_->object->SetAnchoredPosition({-yes_->TextSize().x / 2, 2});
}
