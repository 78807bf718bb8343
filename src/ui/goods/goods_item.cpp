/*
 * Draws a tile for goods, armor or a plain picture. The setters work out the count text, a look
 * and an icon, and pass the last two to Draw, which first clears what an earlier use left and then
 * sets frame, picture, rarity and stars. Marks, level and claim state are laid over that result,
 * so they have to come after it. SetData goes through the virtual SetGoods, so a subclass that
 * overrides it also handles nGoods and nReward.
 */
#include "ui/goods/goods_item.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "data/records/armor.h"
#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/goods_info_popup.h"

REGISTER_COMPONENT(GoodsItem)

void GoodsItem::Bind(Binder& bind) {
    bind.Part("", frame_);
    bind.Part("icon", icon_);
    bind.Part("rarityImage", rarity_);
    bind.Parts("stars", stars_);
    bind.Part("countText", count_);
    bind.Part("corner", cornerText_);
    bind.Part("sign", cornerIcon_);
    bind.Part("tick", checkMark_);
    bind.On("Tapped", this, &GoodsItem::OnTap);
}

void GoodsItem::ShowSprite(Image* image, const SpriteRef& picture) {
    image->SetSprite(picture);
    image->SetEnabled(picture != nullptr);
}

void GoodsItem::Draw(const GoodsLook& look, const SpriteRef& icon) {
    // Empty marks restore the picture's color, the corner and the check mark. Tiles without marks
    // skip this, which is why a text set by SetCornerText alone survives a redraw. SetMarks turns
    // hasMarks_ on, so it is reset only afterwards.
    if (hasMarks_) SetMarks({});
    hasMarks_ = false;
    onClaim_ = nullptr;
    // These marks are created on first use, so they can still be null.
    if (claimableMark_) claimableMark_->SetActive(false);
    if (claimedMark_) claimedMark_->SetActive(false);
    ShowSprite(icon_, icon);
    // Set on each draw, since a reused tile may have shown a box at 0.9 before.
    icon_->object->SetScale(look.iconScale);
    // An invisible frame still catches taps.
    const SpriteRef frame = look.frame ? Assets::GetGradeIcon(look.frame) : nullptr;
    frame_->SetSprite(frame);
    frame_->color = frame ? Color::White() : Color::Transparent();
    frame_->SetEnabled(true);
    ShowSprite(rarity_, look.rarity ? Assets::GetGradeLetterIcon(look.rarity) : nullptr);
    ShowStars(look.stars);
}

void GoodsItem::ShowStars(int count) {
    for (size_t i = 0; i < stars_.size(); ++i) stars_[i]->object->SetActive(int(i) < count);
}

void GoodsItem::SetGoods(int type, int id, const BigInt& count) {
    type_ = type;
    id_ = id;
    const bool skill = type == GoodsType::ActiveSkill || type == GoodsType::PassiveSkill;
    // A negative count means that the amount isn't shown; a count of 0 is still shown.
    const bool uncounted = count < 0 || type == GoodsType::AdsRemove || (skill && showsAwakening_);
    SetCount(uncounted ? std::string() : GoodsLook::AmountText(type, id, count));
    Draw(GoodsLook::Of(type, id), Assets::GetIcon(type, id));
}

void GoodsItem::SetGoodsRarity(int type, int id, int rarity, int grade) {
    SetCount({});
    Draw(GoodsLook::Of(type, id, GoodsRank{rarity, grade}), Assets::GetIcon(type, id, rarity));
}

void GoodsItem::SetArmor(const cArmor& piece) {
    SetGoodsRarity(piece.type, piece.id, piece.rarity, piece.grade);
    // The level goes into the count's label, which SetGoodsRarity has just emptied, so the order
    // matters.
    SetLevel(piece.lv);
}

void GoodsItem::SetPicture(int frame, const SpriteRef& icon) {
    SetCount({});
    // The other fields keep their defaults: no rarity letter, no stars, scale 1.
    Draw({.frame = frame}, icon);
}

void GoodsItem::SetMarks(const TileMarks& marks) {
    hasMarks_ = true;
    // The first mark that is set wins: a locked tile with awakening 3 shows the lock and no text,
    // and the awakening appears only without a corner sprite.
    const char* cornerSprite = marks.badge         ? "ui/badge"
                               : marks.locked      ? "ui/lock"
                               : marks.higherLevel ? "ui/statHigher"
                                                   : nullptr;
    cornerIcon_->object->SetActive(cornerSprite != nullptr);
    if (cornerSprite) cornerIcon_->SetSprite(cornerSprite);
    cornerIcon_->object->SetScale(marks.badge ? 0.8f : 1);
    SetCornerText(!cornerSprite && marks.awakening > 0 ? FormatString::TextPlus(marks.awakening)
                                                       : std::string());
    checkMark_->SetActive(marks.checked);
    // A picture that fills its tile has no outline, so it stays visible.
    const bool fillsTile =
        type_ == GoodsType::ActiveSkill || type_ == GoodsType::PassiveSkill || type_ == GoodsType::Icon;
    icon_->color = marks.owned ? TextColors::Plain
                   : fillsTile ? TextColors::HalfShadow
                               : TextColors::Silhouette;
    // A later SetMarks with owned set restores neither the frame nor the count that are replaced
    // below; that takes a new draw and a new count.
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
    SetCornerText({});
    ShowStars(0);
}

void GoodsItem::SetEmpty() {
    ReleaseData();
    // Draw enables the frame again, and the rarity if the look has one.
    frame_->SetEnabled(false);
    rarity_->SetEnabled(false);
}

void GoodsItem::SetCount(std::string text) {
    count_->SetText(std::move(text));
}

void GoodsItem::SetCornerText(std::string text) {
    cornerText_->SetText(std::move(text));
}

Object* GoodsItem::GetClaimableMark() {
    if (!claimableMark_) claimableMark_ = ScreenFile::MakeFromTemplate("WaitingReward", object);
    return claimableMark_;
}

Object* GoodsItem::GetClaimedMark() {
    if (!claimedMark_) claimedMark_ = ScreenFile::MakeFromTemplate("TakenReward", object);
    return claimedMark_;
}

void GoodsItem::SetClaimable(std::function<void()> claim) {
    // With an empty function the tile shines, but a tap still explains the goods.
    onClaim_ = std::move(claim);
    GetClaimableMark()->SetActive(true);
}

void GoodsItem::SetClaimed() {
    GetClaimedMark()->SetActive(true);
}

void GoodsItem::OnTap() {
    if (const auto claim = onClaim_) {  // Copied, because claiming redraws the tile and clears it.
        ButtonSound::Play();
        return claim();
    }
    if (type_ != GoodsType::Box) GoodsInfoPopup::Open(type_, id_);
}
