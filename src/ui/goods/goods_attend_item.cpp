/*
 * Draws the cell of one attendance day. SetDay comes first, because the later drawing reads the
 * stored day and its special flag; ShowProgress then sets the state. A tap only reports the day
 * through onClaim, and the cell looks claimed once SetClaimed or ShowProgress says so.
 */
#include "ui/goods/goods_attend_item.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(GoodsAttendItem)

void GoodsAttendItem::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("", button_);
    bind.Part("head/day", dayLabel_);
    bind.Part("claimed", claimedMark_);
    bind.Part("waiting", claimableMark_);
    bind.Part("rays", rays_);
    if (rays_) rays_->SetIndex(0);  // Draws them behind the picture of the goods.
    bind.Part("icon (1)", secondIcon_);
}

void GoodsAttendItem::SetDay(int day, bool special) {
    day_ = day;
    isSpecial_ = special;
    dayLabel_->SetText(Text::Format(LocalizationText::GetText("attend_day"), day));
}

void GoodsAttendItem::DrawState(bool claimable, bool claimed) {
    button_->SetInteractable(claimable);
    claimableMark_->SetActive(claimable);
    claimedMark_->SetActive(claimed);
    // A special day has rays until it is claimed, an ordinary one only while it can be claimed.
    rays_->SetActive(claimable || (isSpecial_ && !claimed));
    frame_->SetSprite(claimable ? "ui/cardOrange" : isSpecial_ && !claimed ? "ui/cardPurple" : "ui/cell");
    dayLabel_->color = claimable || isSpecial_ ? TextColors::Value : TextColors::Plain;
}

bool GoodsAttendItem::ShowProgress(bool canClaimNext, int claimedDays) {
    // Only the day after the claimed ones can open. With 3 claimed, day 3 is marked, day 4 opens
    // if canClaimNext is set, and day 5 is neither.
    DrawState(canClaimNext && day_ == claimedDays + 1, claimedDays >= day_);
    return IsClaimable();
}

bool GoodsAttendItem::IsClaimable() const {
    // The mark is the only record of this state, so DrawState must have run before.
    return claimableMark_->IsActiveSelf();
}

void GoodsAttendItem::SetClaimed() {
    constexpr bool claimable = false, claimed = true;
    DrawState(claimable, claimed);
}

// DrawState sets the frame. The rarity colors the bar at the top.
void GoodsAttendItem::SetGoods(int type, int id, const BigInt& count) {
    type_ = type;
    id_ = id;
    // A negative count leaves the amount blank.
    SetCount(count < 0 ? std::string() : GoodsLook::AmountText(type, id, count));
    ShowSprite(icon_, Assets::GetIcon(type, id));
    const GoodsLook look = GoodsLook::Of(type, id, GoodsRank::Of(type, id));
    // Rarity 0 has no bar.
    rarity_->SetEnabled(look.rarity > 0);
    rarity_->color = Global::RarityDarkColors[look.rarity];
    ShowStars(look.stars);
}

void GoodsAttendItem::SetSecondGoods(int type, int id) {
    ShowSprite(secondIcon_, Assets::GetIcon(type, id));
    secondIcon_->object->SetActive(true);
}

void GoodsAttendItem::OnTap() {
    if (onClaim) onClaim(day_);
}
