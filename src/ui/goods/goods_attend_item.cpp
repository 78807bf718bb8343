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
    bind.Part("", selfBtn);
    bind.Part("txtDay", txtDay);
    bind.Part("lock", objLock);
    bind.Part("badge", badge);
    bind.Part("icon (1)", imgIcon_2);
}

void GoodsAttendItem::SetDay(int day) {
    thisDay = day;
    txtDay->SetText(FormatString::StringFormat(LocalizationText::GetText("attend_day"), day));
}

void GoodsAttendItem::Show(bool claimable, bool locked) {
    selfBtn->SetInteractable(claimable);
    badge->SetActive(claimable);
    objLock->SetActive(locked);
}

bool GoodsAttendItem::SetIconWithDay(bool today, int day) {
    Show(today && thisDay == day + 1, day >= thisDay);
    return GetBadge();
}

bool GoodsAttendItem::GetBadge() const {
    return badge->ActiveSelf();
}

void GoodsAttendItem::SetComp() {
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
    if (pvp) frame_->color = Global::NoColor;
}

void GoodsAttendItem::SetSecendGoods(int type, int id) {
    ShowSprite(imgIcon_2, Assets::GetIcon(type, id));
    imgIcon_2->object->SetActive(true);
}

void GoodsAttendItem::BtnPress() {
    if (CheckAttend) CheckAttend(thisDay);
}
