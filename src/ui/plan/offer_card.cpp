#include "ui/plan/offer_card.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/conditions.h"
#include "data/records/shop.h"
#include "data/rules/shop_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "store/families/costumes.h"
#include "store/families/player.h"
#include "store/families/shop.h"
#include "store/families/stages.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(OfferCard)

namespace {

// From the card's center, if tiles or a text are to the right of the picture.
constexpr float BesideTiles = -78;

constexpr float WholeName = 296, NameBesideMileage = 200;

// Returns the collection of outfits or weapon skins; null for all other goods.
const DataHandler::Looks* LooksOf(const nGoods& goods) {
    switch (goods.propertyType) {
        case GoodsType::Outfit: return &DataHandler::costumes.cloth;
        case GoodsType::WeaponSkin: return &DataHandler::costumes.weapon;
        default: return nullptr;
    }
}

// Writes each value below its name, as the card is too narrow for both in a line.
std::string BonusesOf(const dCostume& skin) {
    using FormatString::TextEffectTitleValue;
    const std::string first = TextEffectTitleValue(skin.abilityType1, skin.abilityValue1, true, true);
    const std::string second = TextEffectTitleValue(skin.abilityType2, skin.abilityValue2, true, true);
    return second.empty() ? first : first + "\n" + second;
}

// Returns the price, reduced by the goods that the player already owns.
int PriceOf(const dShop& row) {
    const auto owned = [](const nReward& reward) { return DataHandler::OwnsForGood(nGoods(reward)); };
    return ShopRules::PriceOf(row, int(std::ranges::count_if(row.rewards, owned)));
}

}  // namespace

std::string Offer::SoldOutText() const {
    const bool owned = !goods.empty() && std::ranges::all_of(goods, DataHandler::OwnsForGood);
    return LocalizationText::GetText(owned ? "all_owned" : "all_buycomp");
}

Offer Offer::Of(const dShop& row) {
    Offer offer{.goods = nGoods::ParseReward(row.rewards),
                .price = {row.buyingType, row.buyingId, PriceOf(row)},
                .mileage = row.mileage};
    const nGoods* first = offer.goods.empty() ? nullptr : &offer.goods.front();
    if (const DataHandler::Looks* skins = first ? LooksOf(*first) : nullptr;
        skins && offer.goods.size() == 1) {
        offer.name = FormatString::GetGoodsName(first->propertyType, first->propertyId);
        offer.note = BonusesOf(skins->Get(first->propertyId));
    } else {
        offer.name = LocalizationText::GetText("shop" + std::to_string(row.id));
    }
    if (first && first->propertyType == GoodsType::AdsRemove)
        offer.note = FormatString::GetGoodsDescription(first->propertyType, first->propertyId);
    if (row.buyingType == GoodsType::Cash) offer.money = DataHandler::GetShopPrice(row.id, 1);
    if (row.refreshType != eRefreshType::None) {
        offer.period = LocalizationText::GetText("shopperiod" + std::to_string(int(row.refreshType)));
        offer.left = row.limitCnt - row.buyCnt;
        offer.limit = row.limitCnt;
    }
    offer.soldOut = DataHandler::IsSoldOut(row);
    if (!DataHandler::IsStageCleared(row.openStage))
        offer.locked = FormatString::TextCondition(eCondition::StageClear, row.openStage);
    return offer;
}

void OfferCard::Bind(Binder& bind) {
    bind.Part("nameText", name_);
    bind.Part("rays", rays_);
    bind.Part("picture", picture_);
    bind.Part("tiles", tiles_);
    bind.Part("amount", amount_);
    bind.Part("note", note_);
    bind.Part("period", period_);
    bind.Part("left", left_);
    bind.Part("buy", buy_);
    bind.Part("watch", watch_);
    bind.Part("mileage", mileageMark_);
    bind.Part("mileage/label", mileage_);
    bind.Part("cover", cover_);
    bind.Part("cover/plate/label", reason_);
    bind.Part("cover/plate/sign", sign_);
    const auto call = [](const std::function<void()>& callback) {
        const auto copy = callback;  // Redrawing the card may replace the callback while it runs.
        if (!copy) return;
        ButtonSound::Play();
        copy();
    };
    bind.On("Buy", [this, call](const HandlerValue&) { call(onBuy); });
    bind.On("Tell", [this, call](const HandlerValue&) {
        call(onTell);
        if (!onTell) GoodsInfoPopup::Open(first_.propertyType, first_.propertyId);
    });
}

void OfferCard::Show(const Offer& offer) {
    name_->SetText(offer.name);
    ShowGoods(offer);
    for (const Label* text : {period_, left_}) text->object->SetActive(true);
    period_->SetText(offer.period);
    left_->SetText(offer.period.empty() ? "" : FormatString::TextCountPerBlank(offer.left, offer.limit));
    ShowPrice(offer);
    mileageMark_->SetActive(offer.mileage > 0);
    name_->object->SetSize(
        {offer.mileage > 0 ? NameBesideMileage : WholeName, name_->object->Rectangle().size.y});
    mileage_->SetText(FormatString::TextPlus(offer.mileage));
    ShowCover(offer);
}

void OfferCard::ShowGoods(const Offer& offer) {
    first_ = offer.goods.empty() ? nGoods() : offer.goods.front();
    const auto& [type, id, count] = first_;
    const bool isPack = offer.goods.size() > 1, single = !isPack && offer.note.empty();
    tiles_->object->SetActive(isPack);
    if (isPack) tiles_->Show(offer.goods);
    for (size_t i = 0; isPack && i < offer.goods.size(); ++i)
        if (DataHandler::OwnsForGood(offer.goods[i])) tiles_->Tile(i).SetClaimed();
    note_->SetText(offer.note);
    picture_->SetSprite(offer.picture ? offer.picture : Assets::GetIcon(type, id));
    const float pictureX = single ? 0 : BesideTiles;
    for (Object* part : {picture_->object, rays_}) part->SetAnchored({pictureX, part->Anchored().y});
    const bool showsAmount = single && type != GoodsType::AdsRemove;
    amount_->SetText(showsAmount ? GoodsLook::AmountText(type, id, count) : "");
}

void OfferCard::ShowPrice(const Offer& offer) {
    const bool forAd = offer.price.propertyType == GoodsType::Ads;
    buy_->object->SetActive(!forAd);
    watch_->object->SetActive(forAd);
    if (forAd)
        watch_->SetVerb(DataHandler::PlayData->adRemove ? "all_free" : "adbuff_playad");
    else if (!offer.money.empty())
        buy_->Offer(nullptr, offer.money, LocalizationText::GetText("error_buyfail"));
    else
        buy_->Offer(offer.price);
    buy_->SetBadge(offer.calls && buy_->Possible());
}

// If an offer is both locked and sold out, shows the lock.
void OfferCard::ShowCover(const Offer& offer) {
    const bool locked = !offer.locked.empty();
    const bool covered = locked || offer.soldOut;
    cover_->SetActive(covered);
    if (covered)
        for (Object* part : {period_->object, left_->object, buy_->object, watch_->object})
            part->SetActive(false);
    reason_->SetText(locked ? offer.locked : offer.SoldOutText());
    reason_->color = locked ? Ink::Value : Ink::Plain;
    sign_->SetSprite(locked ? "ui/lock" : "ui/check");
}
