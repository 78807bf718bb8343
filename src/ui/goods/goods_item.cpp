#include "ui/goods/goods_item.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/global.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_look.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(GoodsItem)

namespace {

// Currencies that are bought and counted one by one; the others run into letters.
constexpr int counted[] = {cGoods::CDiaP,
                           cGoods::CDiaF,
                           cGoods::CGachaTokenWeapon,
                           cGoods::CGachaTokenTreasure,
                           cGoods::CGachaTokenSkill,
                           cGoods::CGuildCoin,
                           cGoods::CArcadeCoin,
                           cGoods::CMileage};

}  // namespace

void GoodsItem::Bind(Binder& bind) {
    bind.Part("", imgBg);
    bind.Part("icon", imgIcon);
    bind.Part("imgRarity", imgRarity);
    bind.Parts("stars", imgStars);
    bind.Part("txtCount", txtCount);
    bind.Part("txtLT", txtLT);
    bind.On("BtnPress", this, &GoodsItem::BtnPress);
}

std::string GoodsItem::CountText(int type, int id, const BigInt& count) {
    if (count < 0) return {};
    const bool letters = type == cGoods::TExp ||
                         (type == cGoods::TCurrency && std::ranges::find(counted, id) == std::end(counted));
    return letters ? FormatString::TextBigNumber(count) : FormatString::TextInt(count);
}

void GoodsItem::SetPicture(Image* image, const SpriteRef& picture) {
    image->SetSprite(picture);
    image->SetEnabled(picture != nullptr);
}

void GoodsItem::Draw(const GoodsLook& look, const SpriteRef& icon) {
    SetPicture(imgIcon, icon);
    imgIcon->object->SetScale(look.iconScale);
    // Without a frame it can still be touched.
    const SpriteRef frame = look.frame ? Assets::GetGradeIcon(look.frame) : nullptr;
    imgBg->SetSprite(frame);
    imgBg->color = frame ? Global::White : Global::NoColor;
    imgBg->SetEnabled(true);
    SetPicture(imgRarity, look.rarity ? Assets::GetGradeLetterIcon(look.rarity) : nullptr);
    ShowStars(look.stars);
}

void GoodsItem::ShowStars(int count) {
    for (size_t i = 0; i < imgStars.size(); ++i) imgStars[i]->object->SetActive(static_cast<int>(i) < count);
}

void GoodsItem::SetGoods(int type, int id, const BigInt& count, bool pvp, bool) {
    iType = type;
    iCode = id;
    const bool skill = type == cGoods::TSkillActive || type == cGoods::TSkillPassive;
    const bool uncounted = type == cGoods::TAdsRemove || (skill && bAwaken);
    SetCount(uncounted ? std::string() : CountText(type, id, count));
    Draw(GoodsLook::Of(type, id), Assets::GetIcon(type, id));
    if (pvp) imgBg->color = Global::NoColor;
}

void GoodsItem::SetGoodsRarity(int type, int id, int rarity, int grade) {
    SetCount({});
    Draw(GoodsLook::Of(type, id, GoodsRank{rarity, grade}), Assets::GetIcon(type, id, rarity));
}

void GoodsItem::SetData(const nGoods& goods) {
    SetGoods(goods.propertyType, goods.propertyId, goods.propertyCount);
}

void GoodsItem::SetData(const nReward& reward) {
    SetData(nGoods(reward));
}

void GoodsItem::ReleaseData() {
    SetPicture(imgIcon, nullptr);
    SetCount({});
    SetLT({});
    ShowStars(0);
}

void GoodsItem::SetEmpty() {
    ReleaseData();
    imgBg->SetEnabled(false);
    imgRarity->SetEnabled(false);
}

bool GoodsItem::isEmpty() const {
    return !imgIcon->GetSprite();
}

void GoodsItem::SetCount(std::string text) {
    txtCount->SetText(std::move(text));
}

void GoodsItem::SetLT(std::string text) {
    txtLT->SetText(std::move(text));
}

void GoodsItem::SetActiveContent(bool bg, bool icon, bool star, bool rarity, bool count) {
    imgBg->SetEnabled(bg);
    imgIcon->SetEnabled(icon);
    for (Image* one : imgStars) one->SetEnabled(star);
    imgRarity->SetEnabled(rarity);
    txtCount->SetEnabled(count);
}

void GoodsItem::BtnPress() {
    if (iType != cGoods::TBox) GoodsInfoPopup::Open(iType, iCode);
}
