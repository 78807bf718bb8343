#include "ui/plan/offer_card.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/shop.h"
#include "data/store/costumes.h"
#include "data/store/shop.h"
#include "data/store/stages.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(OfferCard)

namespace {

constexpr float BesideTiles = -76;  // a pack's picture, from the card's middle

// Outfits and weapon skins; null for all other goods.
const DataHandler::Looks* LooksOf(const nGoods& goods) {
    switch (goods.propertyType) {
        case GoodsType::Outfit: return &DataHandler::costumes.cloth;
        case GoodsType::WeaponSkin: return &DataHandler::costumes.weapon;
        default: return nullptr;
    }
}

bool IsOwned(const nGoods& goods) {
    const DataHandler::Looks* looks = LooksOf(goods);
    return looks && looks->Has(goods.propertyId);
}

std::string BonusesOf(const dCostume& look) {
    return FormatString::TextEffectTitleValuesInLines(look.abilityType1, look.abilityValue1,
                                                      look.abilityType2, look.abilityValue2);
}

}  // namespace

Offer Offer::Of(const dShop& row) {
    Offer offer{.goods = nGoods::ParseReward(row.rewards),
                .price = {row.buyingType, row.buyingId, row.buyingCnt},
                .mileage = row.mileage};
    const nGoods* first = offer.goods.empty() ? nullptr : &offer.goods.front();
    if (const DataHandler::Looks* looks = first ? LooksOf(*first) : nullptr;
        looks && offer.goods.size() == 1) {
        offer.name = FormatString::GetGoodsName(first->propertyType, first->propertyId);
        offer.note = BonusesOf(looks->Get(first->propertyId));
    } else {
        offer.name = LocalizationText::GetText("shop" + std::to_string(row.id));
    }
    if (row.buyingType == GoodsType::Cash) offer.money = DataHandler::GetShopPrice(row.id, 1);
    if (row.refreshType != eRefreshType::None) {
        offer.period = LocalizationText::GetText("shopperiod" + std::to_string(int(row.refreshType)));
        offer.left = row.limitCnt - row.buyCnt;
        offer.limit = row.limitCnt;
        offer.soldOut = offer.left <= 0;
    }
    offer.soldOut |= first && std::ranges::all_of(offer.goods, IsOwned);
    if (!DataHandler::IsStageCleared(row.openStage))
        offer.locked = FormatString::TextCondition(eCondition::StageClear, row.openStage);
    return offer;
}

void OfferCard::Bind(Binder& bind) {
    bind.Part("nameText", name_);
    bind.Part("picture", picture_);
    bind.Part("tiles", tiles_);
    bind.Part("amount", amount_);
    bind.Part("period", period_);
    bind.Part("left", left_);
    bind.Part("buy", buy_);
    bind.Part("watch", watch_);
    bind.Part("mileage", mileageMark_);
    bind.Part("mileage/label", mileage_);
    bind.Part("cover", cover_);
    bind.Part("cover/plate/label", reason_);
    bind.Part("cover/plate/sign", sign_);
    const auto call = [](std::function<void()> event) {  // a copy: drawing anew may replace it
        if (!event) return;
        ButtonSound::Play();
        event();
    };
    bind.On("Buy", [this, call](const HandlerValue&) { call(onBuy); });
    bind.On("Tell", [this, call](const HandlerValue&) { call(onTell); });
}

void OfferCard::Show(const Offer& offer) {
    name_->SetText(offer.name);
    ShowGoods(offer);
    period_->SetText(offer.period);
    left_->SetText(offer.period.empty() ? "" : FormatString::TextCountPerBlank(offer.left, offer.limit));
    ShowPrice(offer);
    mileageMark_->SetActive(offer.mileage > 0);
    mileage_->SetText(FormatString::TextPlus(offer.mileage));
    ShowCover(offer);
}

void OfferCard::ShowGoods(const Offer& offer) {
    const bool pack = offer.picture && offer.goods.size() > 1;
    tiles_->object->SetActive(pack);
    if (pack) tiles_->Show(offer.goods);
    picture_->object->SetAnchored({pack ? BesideTiles : 0, picture_->object->Anchored().y});
    std::string amount = offer.note;
    if (!offer.goods.empty()) {
        const auto& [type, id, count] = offer.goods[0];
        picture_->SetSprite(offer.picture ? offer.picture : Assets::GetIcon(type, id));
        const bool counted = offer.note.empty() && !pack && type != GoodsType::AdsRemove;
        if (counted) amount = GoodsLook::AmountText(type, id, count);
    }
    amount_->SetText(std::move(amount));
}

void OfferCard::ShowPrice(const Offer& offer) {
    const bool film = offer.price.propertyType == GoodsType::Ads;
    buy_->object->SetActive(!film);
    watch_->object->SetActive(film);
    if (film)
        watch_->Offer();
    else if (!offer.money.empty())
        buy_->Offer(nullptr, offer.money, LocalizationText::GetText("error_buyfail"));
    else
        buy_->Offer(offer.price);
}

// What opens an offer comes before that there is none left.
void OfferCard::ShowCover(const Offer& offer) {
    const bool locked = !offer.locked.empty();
    cover_->SetActive(locked || offer.soldOut);
    reason_->SetText(locked ? offer.locked : LocalizationText::GetText("all_buycomp"));
    reason_->color = locked ? Ink::Value : Ink::Plain;
    sign_->SetSprite(locked ? "ui/lock" : "ui/check");
}
