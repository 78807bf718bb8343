/*
 * Turns a shop row into an Offer, then draws that on a card. Offer::Of copies prices, limits and
 * locks from the store, so a purchase or a cleared stage needs a new Offer. OfferCard::Show fills
 * in the goods and the price, and then the overlay, which must come last because it hides labels
 * and buttons that the earlier steps turn on. Taps go to onBuy and onTap; without onTap, a tap
 * opens the info popup for the first goods.
 */
#include "ui/plan/offer_card.h"

#include <algorithm>
#include <cmath>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/conditions.h"
#include "data/records/shop.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/shop.h"
#include "store/families/stages.h"
#include "store/families/wardrobe.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(OfferCard)

namespace {

// The picture's distance from the card's center when tiles or a text are beside it.
constexpr float PictureXBesideTiles = -78;

// The name gives up 96 units of width while the mileage mark is shown.
constexpr float NameWidth = 296, NameWidthBesideMileage = 200;

// Returns the collection to which an outfit or a weapon skin belongs; null for all other goods.
const DataHandler::SkinCollection* FindSkins(const nGoods& goods) {
    // The result points into the store, so the caller doesn't own it.
    switch (goods.propertyType) {
        case GoodsType::Outfit: return &DataHandler::wardrobe.outfits;
        case GoodsType::WeaponSkin: return &DataHandler::wardrobe.weaponSkins;
        default: return nullptr;
    }
}

// Writes each value below its name, as the card is too narrow for both in a line.
std::string BonusText(const dCostume& skin) {
    using FormatString::TextEffectTitleValue;
    constexpr bool breakLine = true, richText = true;
    const auto text = [](eEffectType type, int64_t value) {
        return TextEffectTitleValue(type, value, breakLine, richText);
    };
    const std::string first = text(skin.abilityType1, skin.abilityValue1),
                      second = text(skin.abilityType2, skin.abilityValue2);
    // A skin with a single bonus gets no empty line at its end.
    return second.empty() ? first : first + "\n" + second;
}

}  // namespace

std::string Offer::SoldOutText() const {
    // all_of is true for an empty list, so an offer without goods is excluded first. A pack counts
    // as owned only if the player owns each part of it.
    const bool owned = !goods.empty() && std::ranges::all_of(goods, DataHandler::OwnsPermanently);
    return LocalizationText::GetText(owned ? "all_owned" : "all_buycomp");
}

const char* Offer::VerbKey() const {
    if (price.propertyType != GoodsType::Ads) return "shopbuyt";
    // A player who has removed the ads gets the offer without watching one, so the button says
    // that it is free.
    return DataHandler::PlayData->adRemove ? "all_free" : "adbuff_playad";
}

Offer Offer::Of(const dShop& row) {
    Offer offer{.goods = nGoods::ParseReward(row.rewards),
                .price = {row.buyingType, row.buyingId, row.buyingCnt},
                .mileage = row.mileage};
    // Null if the row has no goods. The tests below rely on this or check the size first.
    const nGoods* first = offer.goods.empty() ? nullptr : &offer.goods.front();
    // Only a skin sold alone takes its own name and lists its bonuses. A pack that starts with a
    // skin is named by its row, as other offers are: row 12 uses the key "shop12".
    if (const DataHandler::SkinCollection* skins = first ? FindSkins(*first) : nullptr;
        skins && offer.goods.size() == 1) {
        offer.name = FormatString::GetGoodsName(first->propertyType, first->propertyId);
        offer.description =
            LocalizationText::GetText("own_effect_title") + "\n" + BonusText(skins->Get(first->propertyId));
    } else {
        offer.name = LocalizationText::GetText("shop" + std::to_string(row.id));
    }
    // The size is checked first, which also ensures that `first` isn't null.
    if (offer.goods.size() == 1 && first->propertyType == GoodsType::AdsRemove)
        offer.description = FormatString::GetGoodsDescription(first->propertyType, first->propertyId);
    // For other kinds of price this text stays empty, and ShowPrice tells them apart by that.
    if (row.buyingType == GoodsType::Cash) offer.moneyPrice = DataHandler::GetShopPrice(row.id);
    // Without a refresh, the period stays empty, and the card then shows no count either. With a
    // limit of 5 and 2 bought, 3 remain.
    if (row.refreshType != eRefreshType::None) {
        offer.period = FormatString::TextShopPeriod(row.refreshType, row.refreshValue);
        offer.remaining = row.limitCnt - row.buyCnt;
        offer.limit = row.limitCnt;
    }
    offer.soldOut = DataHandler::IsSoldOut(row);
    // The reason is also the flag: an offer is locked exactly when this text isn't empty.
    if (!DataHandler::IsStageCleared(row.openStage))
        offer.lockReason = FormatString::TextCondition(eCondition::StageClear, row.openStage);
    return offer;
}

void OfferCard::Bind(Binder& bind) {
    bind.Part("nameText", name_);
    bind.Part("rays", rays_);
    bind.Part("picture", picture_);
    bind.Part("tiles", tiles_);
    // Kept from the screen file, because ShowTiles overwrites the size and must start from the
    // original each time.
    tilesSize_ = tiles_->object->GetPlacement().size;
    bind.Part("amount", amount_);
    bind.Part("note", description_);
    bind.Part("period", period_);
    bind.Part("left", remaining_);
    bind.Part("buy", buy_);
    bind.Part("watch", watchAd_);
    bind.Part("mileage", mileageMark_);
    bind.Part("mileage/label", mileage_);
    bind.Part("overlay", overlay_);
    bind.Part("overlay/plate/label", overlayText_);
    bind.Part("overlay/plate/sign", overlayIcon_);
    const auto call = [](const std::function<void()>& callback) {
        const auto copy = callback;  // Redrawing the card may replace the callback while it runs.
        // Returns before the sound, so a tap without a handler is silent.
        if (!copy) return;
        ButtonSound::Play();
        copy();
    };
    bind.On("Buy", [this, call](const HandlerValue&) { call(onBuy); });
    bind.On("Tell", [this, call](const HandlerValue&) {
        call(onTap);
        // `call` has done nothing if onTap is empty, so the popup is the default. It uses the
        // goods stored by the last Show.
        if (!onTap) GoodsInfoPopup::Open(firstGoods_.propertyType, firstGoods_.propertyId);
    });
}

void OfferCard::Show(const Offer& offer) {
    name_->SetText(offer.name);
    ShowGoods(offer);
    // The overlay of the previous offer may have hidden both labels.
    for (const Label* text : {period_, remaining_}) text->object->SetActive(true);
    period_->SetText(offer.period);
    remaining_->SetText(offer.period.empty() ? ""
                                             : FormatString::TextCountPerBlank(offer.remaining, offer.limit));
    ShowPrice(offer);
    mileageMark_->SetActive(offer.mileage > 0);
    // Changes only the width and keeps the height from the current placement.
    name_->object->SetSize(
        {offer.mileage > 0 ? NameWidthBesideMileage : NameWidth, name_->object->GetPlacement().size.y});
    mileage_->SetText(FormatString::TextPlus(offer.mileage));
    ShowOverlay(offer);
}

void OfferCard::ShowGoods(const Offer& offer) {
    // Kept for the tap, which comes long after `offer` may be gone. An offer without goods stores
    // the default value.
    firstGoods_ = offer.goods.empty() ? nGoods() : offer.goods.front();
    const auto& [type, id, count] = firstGoods_;
    // The picture is centered only when nothing is beside it, neither the tiles of a pack nor a
    // description.
    const bool isPack = offer.goods.size() > 1, pictureAlone = !isPack && offer.description.empty();
    tiles_->object->SetActive(isPack);
    if (isPack) ShowTiles(offer.goods);
    description_->SetText(offer.description);
    // An offer's own picture goes before the icon of its first goods.
    picture_->SetSprite(offer.picture ? offer.picture : Assets::GetIcon(type, id));
    const float pictureX = pictureAlone ? 0 : PictureXBesideTiles;
    for (Object* part : {picture_->object, rays_})
        part->SetAnchoredPosition({pictureX, part->AnchoredPosition().y});
    // The amount needs the free space around a centered picture. Removing ads has no amount worth
    // showing.
    const bool showsAmount = pictureAlone && type != GoodsType::AdsRemove;
    amount_->SetText(showsAmount ? GoodsLook::AmountText(type, id, count) : "");
}

// Shows two rows of two tiles. More tiles become smaller, without amounts, which couldn't be read.
void OfferCard::ShowTiles(const std::vector<nGoods>& goods) {
    constexpr int normalColumns = 2;
    // Takes the smallest square that holds all goods, but at least 2 by 2: 4 goods need 2 columns,
    // 5 need 3 and 10 need 4.
    const int columns = std::max(normalColumns, int(std::ceil(std::sqrt(double(goods.size())))));
    tiles_->object->Get<LayoutGroup>()->columns = columns;
    const float scale = float(normalColumns) / float(columns);
    tiles_->object->SetScale(scale);
    // Undoes the scale in the size, so that the grid covers the same area on screen: 3 columns
    // have a scale of 2/3 and a size 1.5 times as large.
    tiles_->object->SetSize(tilesSize_ / scale);
    tiles_->Show(goods);
    for (size_t i = 0; i < goods.size(); ++i) {
        // Has to follow Show, which puts the goods into the tiles.
        if (columns > normalColumns) tiles_->Tile(i).SetCount({});
        if (DataHandler::OwnsPermanently(goods[i])) tiles_->Tile(i).SetClaimed();
    }
}

void OfferCard::ShowPrice(const Offer& offer) {
    const bool forAd = offer.price.propertyType == GoodsType::Ads;
    // Exactly one of the two buttons is active after this, until ShowOverlay perhaps hides both.
    buy_->object->SetActive(!forAd);
    watchAd_->object->SetActive(forAd);
    if (forAd)
        watchAd_->SetVerb(offer.VerbKey());
    else if (!offer.moneyPrice.empty())
        buy_->SetPrice(nullptr, offer.moneyPrice, LocalizationText::GetText("error_buyfail"));
    else
        buy_->SetPrice(offer.price);
}

// If an offer is both locked and sold out, shows the lock.
void OfferCard::ShowOverlay(const Offer& offer) {
    const bool locked = !offer.lockReason.empty();
    const bool unavailable = locked || offer.soldOut;
    overlay_->SetActive(unavailable);
    // Nothing here turns these parts on again for an available offer. Show and ShowPrice do that,
    // so they must run before this.
    if (unavailable)
        for (Object* part : {period_->object, remaining_->object, buy_->object, watchAd_->object})
            part->SetActive(false);
    // Also set for an available offer, where the hidden overlay keeps it out of sight.
    overlayText_->SetText(locked ? offer.lockReason : offer.SoldOutText());
    overlayText_->color = locked ? TextColors::Value : TextColors::Plain;
    overlayIcon_->SetSprite(locked ? "ui/lock" : "ui/check");
}
