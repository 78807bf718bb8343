/*
 * Fills a detail pane with one pack of the shop: its name and limit, a line for each of its goods,
 * and a buy button. Open stores the offer id and the picture, and Draw reads the offer's row
 * afresh each time, so it can be called again whenever the offer's state may have changed. The
 * purchase itself is left to the owner through onBuy.
 */
#include "liveops/shop/pack_contents.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/shop_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/shop.h"
#include "store/families/wardrobe.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/offer_card.h"

REGISTER_COMPONENT(PackContents)

using LocalizationText::GetText;

namespace {

constexpr int NoFrame = 0;

// Returns the bonuses of an outfit or weapon skin, or an empty text for other goods.
std::string BonusTextOf(const nGoods& goods) {
    const bool isOutfit = goods.propertyType == GoodsType::Outfit;
    if (!isOutfit && goods.propertyType != GoodsType::WeaponSkin) return {};
    const dCostume& look =
        (isOutfit ? DataHandler::wardrobe.outfits : DataHandler::wardrobe.weaponSkins).Get(goods.propertyId);
    return GetText("own_effect_titlec") +
           FormatString::TextEffectTitleValuesComma(look.abilityType1, look.abilityValue1, look.abilityType2,
                                                    look.abilityValue2);
}

void DrawLine(Object& line, const nGoods& goods) {
    const auto& [type, id, count] = goods;
    auto& tile = PartOf<GoodsItem>(line, "tile");
    tile.SetGoods(type, id, -1);
    if (DataHandler::OwnsPermanently(goods)) tile.SetClaimed();
    const std::string bonus = BonusTextOf(goods);
    Object& texts = PartOf(line, "texts");
    PartOf<Label>(texts, "nameText").SetText(FormatString::GetGoodsName(type, id));
    PartOf<Label>(texts, "bonusText").SetText(bonus);
    PartOf(texts, "bonusText").SetActive(!bonus.empty());
    // Goods that can be owned only once get an empty count, even though the pack holds a number
    // for them.
    const bool hasCount = !ShopRules::CanOwnOnlyOne(type);
    PartOf<Label>(line, "countText").SetText(hasCount ? FormatString::TextInt(count) : std::string());
}

}  // namespace

void PackContents::Bind(Binder& bind) {
    bind.Part("detail", detail_);
    bind.Part("detail/buttons/buy", buy_);
    // offer_ is read when the button is tapped, so this one handler serves each pack that is
    // opened later.
    bind.On("BuyPack", [this](const HandlerValue&) {
        ButtonSound::Play();
        onBuy(offer_);
    });
}

void PackContents::Open(int offer, SpriteRef picture) {
    // Both fields have to be set before Draw, which reads them.
    offer_ = offer;
    picture_ = std::move(picture);
    object->SetActive(true);
    Draw();
}

void PackContents::Close() {
    // 0 marks the contents as closed; IsOpen tests for it.
    offer_ = 0;
    picture_.reset();
    object->SetActive(false);
}

void PackContents::Draw() {
    const dShop* row = DataHandler::GetShop(offer_);
    if (!row) return;
    const Offer offer = Offer::Of(*row);
    const std::string limit =
        FormatString::TextShopLimit(row->refreshType, row->refreshValue, offer.remaining, offer.limit);
    InfoLines& lines = detail_->Show(offer.name, offer.period.empty() ? std::string() : limit);
    detail_->picture->SetPicture(NoFrame, picture_);
    lines.AddHeading("shopdetailrew");
    for (const nGoods& goods : offer.goods) DrawLine(lines.AddLine("PackLine"), goods);
    buy_->SetVerb(offer.VerbKey());
    if (!offer.moneyPrice.empty())  // Nobody can pay with money in this version, so the button is gray.
        buy_->SetPrice(nullptr, offer.moneyPrice, GetText("error_buyfail"));
    else if (offer.price.propertyType == GoodsType::Ads)
        buy_->SetPrice();
    else
        buy_->SetPrice(offer.price);
    // Comes after the price so that the sold-out text is set last, also for money offers, which
    // already passed a text of their own.
    if (offer.soldOut) buy_->SetLockReason(offer.SoldOutText());
}
