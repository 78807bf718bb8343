#include "ui/goods/goods_attend_item.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_look.h"

REGISTER_COMPONENT(GoodsAttendItem)

void GoodsAttendItem::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("", button_);
    bind.Part("day", dayLabel_);
    bind.Part("lock", lock_);
    bind.Part("badge", badge_);
    bind.Part("icon (1)", secondIcon_);
}

void GoodsAttendItem::SetDay(int day) {
    day_ = day;
    dayLabel_->SetText(FormatString::StringFormat(LocalizationText::GetText("attend_day"), day));
}

void GoodsAttendItem::Show(bool claimable, bool locked) {
    button_->SetInteractable(claimable);
    badge_->SetActive(claimable);
    lock_->SetActive(locked);
}

bool GoodsAttendItem::ShowProgress(bool today, int day) {
    Show(today && day_ == day + 1, day >= day_);
    return Claimable();
}

bool GoodsAttendItem::Claimable() const {
    return badge_->ActiveSelf();
}

void GoodsAttendItem::SetClaimed() {
    Show(false, true);
}

// The board's own frame stays; the rarity colours a plate.
void GoodsAttendItem::SetGoods(int type, int id, const BigInt& count, bool pvp, bool) {
    type_ = type;
    id_ = id;
    SetCount(count < 0 ? std::string() : count.ToString());
    ShowSprite(icon_, Assets::GetIcon(type, id));
    const GoodsLook look = GoodsLook::Of(type, id, GoodsRank::Of(type, id));
    rarity_->SetEnabled(look.rarity > 0);
    rarity_->color = Global::RarityFrontColors[static_cast<size_t>(look.rarity)];
    ShowStars(look.stars);
    if (pvp) frame_->color = Color::Clear();
}

void GoodsAttendItem::SetSecondGoods(int type, int id) {
    ShowSprite(secondIcon_, Assets::GetIcon(type, id));
    secondIcon_->object->SetActive(true);
}

void GoodsAttendItem::Tapped() {
    if (onClaim) onClaim(day_);
}
