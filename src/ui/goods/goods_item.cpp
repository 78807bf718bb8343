#include "ui/goods/goods_item.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "data/records/armor.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(GoodsItem)

void GoodsItem::Bind(Binder& bind) {
    bind.Part("", frame_);
    bind.Part("icon", icon_);
    bind.Part("rarityImage", rarity_);
    bind.Parts("stars", stars_);
    bind.Part("countText", count_);
    bind.Part("corner", corner_);
    bind.Part("sign", sign_);
    bind.Part("tick", tick_);
    bind.On("Tapped", this, &GoodsItem::Tapped);
}

void GoodsItem::ShowSprite(Image* image, const SpriteRef& picture) {
    image->SetSprite(picture);
    image->SetEnabled(picture != nullptr);
}

void GoodsItem::Draw(const GoodsLook& look, const SpriteRef& icon) {
    if (marked_) SetMarks({});
    marked_ = false;
    claim_ = nullptr;
    if (waiting_) waiting_->SetActive(false);
    if (taken_) taken_->SetActive(false);
    ShowSprite(icon_, icon);
    icon_->object->SetScale(look.iconScale);
    // An invisible frame still catches taps.
    const SpriteRef frame = look.frame ? Assets::GetGradeIcon(look.frame) : nullptr;
    frame_->SetSprite(frame);
    frame_->color = frame ? Color::White() : Color::Clear();
    frame_->SetEnabled(true);
    ShowSprite(rarity_, look.rarity ? Assets::GetGradeLetterIcon(look.rarity) : nullptr);
    ShowStars(look.stars);
}

void GoodsItem::ShowStars(int count) {
    for (size_t i = 0; i < stars_.size(); ++i) stars_[i]->object->SetActive(int(i) < count);
}

void GoodsItem::SetGoods(int type, int id, const BigInt& count, bool) {
    type_ = type;
    id_ = id;
    const bool skill = type == GoodsType::ActiveSkill || type == GoodsType::PassiveSkill;
    const bool uncounted = count < 0 || type == GoodsType::AdsRemove || (skill && awakened_);
    SetCount(uncounted ? std::string() : GoodsLook::AmountText(type, id, count));
    Draw(GoodsLook::Of(type, id), Assets::GetIcon(type, id));
}

void GoodsItem::SetGoodsRarity(int type, int id, int rarity, int grade) {
    SetCount({});
    Draw(GoodsLook::Of(type, id, GoodsRank{rarity, grade}), Assets::GetIcon(type, id, rarity));
}

void GoodsItem::SetArmor(const cArmor& piece) {
    SetGoodsRarity(piece.type, piece.id, piece.rarity, piece.grade);
    SetLevel(piece.lv);
}

void GoodsItem::SetPicture(int frame, const SpriteRef& icon) {
    SetCount({});
    Draw({.frame = frame}, icon);
}

void GoodsItem::SetMarks(const TileMarks& marks) {
    marked_ = true;
    const char* sign = marks.badge    ? "ui/badge"
                       : marks.locked ? "ui/lock"
                       : marks.better ? "ui/statHigher"
                                      : nullptr;
    sign_->object->SetActive(sign != nullptr);
    if (sign) sign_->SetSprite(sign);
    sign_->object->SetScale(marks.badge ? 0.8f : 1);
    SetCorner(!sign && marks.awakening > 0 ? FormatString::TextPlus(marks.awakening) : std::string());
    tick_->SetActive(marks.worn);
    // A skill's picture fills its square, so a dark shape of it would show nothing.
    const bool skill = type_ == GoodsType::ActiveSkill || type_ == GoodsType::PassiveSkill;
    icon_->color = marks.owned ? Ink::Plain : skill ? Color::Hex(0x45435e) : Ink::Shadow;
    if (marks.owned) return;
    frame_->SetSprite(Assets::GetGradeIcon(Rarities::D));
    frame_->color = Color::Hex(0xb4b2c4);
    SetCount({});
}

void GoodsItem::SetLevel(int level) {
    SetCount(FormatString::TextLevel(level));
}

void GoodsItem::SetData(const nGoods& goods) {
    SetGoods(goods.propertyType, goods.propertyId, goods.propertyCount);
}

void GoodsItem::SetData(const nReward& reward) {
    SetData(nGoods(reward));
}

void GoodsItem::ReleaseData() {
    SetMarks({});
    ShowSprite(icon_, nullptr);
    SetCount({});
    SetCorner({});
    ShowStars(0);
}

void GoodsItem::SetEmpty() {
    ReleaseData();
    frame_->SetEnabled(false);
    rarity_->SetEnabled(false);
}

bool GoodsItem::IsEmpty() const {
    return !icon_->GetSprite();
}

void GoodsItem::SetCount(std::string text) {
    count_->SetText(std::move(text));
}

void GoodsItem::SetCorner(std::string text) {
    corner_->SetText(std::move(text));
}

Object* GoodsItem::Waiting() {
    if (!waiting_) waiting_ = ScreenFile::Make("WaitingReward", object);
    return waiting_;
}

Object* GoodsItem::Taken() {
    if (!taken_) taken_ = ScreenFile::Make("TakenReward", object);
    return taken_;
}

void GoodsItem::SetClaimable(std::function<void()> claim) {
    claim_ = std::move(claim);
    Waiting()->SetActive(true);
}

void GoodsItem::SetClaimed() {
    Taken()->SetActive(true);
}

void GoodsItem::Tapped() {
    if (const auto claim = claim_) {  // Copied, because claiming redraws the tile and clears it.
        ButtonSound::Play();
        return claim();
    }
    if (type_ != GoodsType::Box) GoodsInfoPopup::Open(type_, id_);
}
