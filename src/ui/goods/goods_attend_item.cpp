#include "ui/goods/goods_attend_item.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(GoodsAttendItem)

void GoodsAttendItem::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("", button_);
    bind.Part("head/day", dayLabel_);
    bind.Part("claimed", claimed_);
    bind.Part("waiting", waiting_);
    bind.Part("rays", rays_);
    if (rays_) rays_->MoveTo(0);  // Draws them below the template's picture.
    bind.Part("icon (1)", secondIcon_);
}

void GoodsAttendItem::SetDay(int day, bool special) {
    day_ = day;
    special_ = special;
    dayLabel_->SetText(Text::Format(LocalizationText::GetText("attend_day"), day));
}

void GoodsAttendItem::Show(bool claimable, bool claimed) {
    button_->SetInteractable(claimable);
    waiting_->SetActive(claimable);
    claimed_->SetActive(claimed);
    rays_->SetActive(claimable || (special_ && !claimed));
    frame_->SetSprite(claimable ? "ui/cardOrange" : special_ && !claimed ? "ui/cardPurple" : "ui/cell");
    dayLabel_->color = claimable || special_ ? Ink::Value : Ink::Plain;
}

bool GoodsAttendItem::ShowProgress(bool canClaimNext, int claimedDays) {
    Show(canClaimNext && day_ == claimedDays + 1, claimedDays >= day_);
    return Claimable();
}

bool GoodsAttendItem::Claimable() const {
    return waiting_->ActiveSelf();
}

void GoodsAttendItem::SetClaimed() {
    Show(false, true);
}

// The board sets the frame. The rarity colors a plate.
void GoodsAttendItem::SetGoods(int type, int id, const BigInt& count, bool) {
    type_ = type;
    id_ = id;
    SetCount(count < 0 ? std::string() : GoodsLook::AmountText(type, id, count));
    ShowSprite(icon_, Assets::GetIcon(type, id));
    const GoodsLook look = GoodsLook::Of(type, id, GoodsRank::Of(type, id));
    rarity_->SetEnabled(look.rarity > 0);
    rarity_->color = Global::RarityFrontColors[look.rarity];
    ShowStars(look.stars);
}

void GoodsAttendItem::SetSecondGoods(int type, int id) {
    ShowSprite(secondIcon_, Assets::GetIcon(type, id));
    secondIcon_->object->SetActive(true);
}

void GoodsAttendItem::Tapped() {
    if (onClaim) onClaim(day_);
}
