#include "growth/summon/summon_card.h"

#include <algorithm>
#include <cmath>

#include "assets/assets.h"
#include "engine/base/big_int.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_look.h"
#include "ui/goods/revealed_goods_item.h"

REGISTER_COMPONENT(SummonCard)

namespace {

constexpr float Turning = 0.2f;
constexpr float Lifted = 0.2f;  // A fraction of its size, reached halfway through the turn.
// Smaller cards are laid out at this size and then scaled down, so that their corners don't overlap.
constexpr float SmallestDrawn = 112;
constexpr int PromisingFrom = 3;  // Cards of lower rarities have the same neutral back.

}  // namespace

void SummonCard::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Part("body/back", back_);
    bind.Part("body/face", face_);
    face_->object->Child("rareAura")
        ->MoveTo(0);  // Above the picture, its light would wash out the best items.
}

void SummonCard::Deal(const Find& item, float size, int drawCount) {
    find_ = item;
    turned_ = false;
    turning_.Kill();
    const float layoutSize = std::max(size, SmallestDrawn);
    object->SetSize({layoutSize, layoutSize});
    object->SetScale(size / layoutSize);
    body_->SetScale(1);
    face_->SetScale(drawCount);
    face_->object->SetActive(false);
    back_->object->SetActive(true);
    back_->SetSprite(Assets::GetGradeIcon(item.rarity >= PromisingFrom ? item.rarity : GoodsLook::Neutral));
}

void SummonCard::Turn(bool animated) {
    if (std::exchange(turned_, true)) return;
    if (!animated) return ShowFace();
    const auto turn = [this](float progress) {
        const float width = std::abs(1 - 2 * progress), size = 1 + Lifted * (1 - width);
        body_->SetScale({width * size, size});
        if (progress >= 0.5f && back_->object->ActiveSelf()) ShowFace();
    };
    turning_ = Tween::Run(object, Turning, turn).With(Ease::Linear).OnRealTime();
}

void SummonCard::ShowFace() {
    back_->object->SetActive(false);
    face_->object->SetActive(true);
    face_->SetGoods(find_.type, find_.id, find_.amount, find_.isNew);
}
