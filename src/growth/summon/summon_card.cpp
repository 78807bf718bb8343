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

constexpr float TurnSeconds = 0.2f;
constexpr float TurnGrowth = 0.2f;  // The fraction by which a card has grown halfway through its turn.
// Smaller cards are laid out at this size and scaled down, which also shrinks the marks at their corners.
constexpr float MinLayoutSize = 112;
constexpr int FirstColoredRarity = 3;  // Cards of lower rarities have the same neutral back.

}  // namespace

void SummonCard::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Part("body/back", back_);
    bind.Part("body/face", face_);
    // Draws the aura below the picture. Above it, the aura would wash out the best items.
    face_->object->Child("rareAura")->SetIndex(0);
}

void SummonCard::Deal(const SummonedItem& item, float size, int drawCount) {
    item_ = item;
    turned_ = false;
    turnTween_.Kill();
    const float layoutSize = std::max(size, MinLayoutSize);
    object->SetSize({layoutSize, layoutSize});
    object->SetScale(size / layoutSize);
    body_->SetScale(1);
    face_->ScaleEffects(drawCount);
    face_->object->SetActive(false);
    back_->object->SetActive(true);
    back_->SetSprite(
        Assets::GetGradeIcon(item.rarity >= FirstColoredRarity ? item.rarity : GoodsLook::NeutralFrame));
}

void SummonCard::TurnOver(bool animated) {
    if (std::exchange(turned_, true)) return;
    if (!animated) return ShowFace();
    const auto turn = [this](float progress) {
        const float width = std::abs(1 - 2 * progress), size = 1 + TurnGrowth * (1 - width);
        body_->SetScale({width * size, size});
        if (progress >= 0.5f && back_->object->IsActiveSelf()) ShowFace();
    };
    turnTween_ = Tween::Run(object, TurnSeconds, turn).SetEase(Ease::Linear).UseRealTime();
}

void SummonCard::ShowFace() {
    back_->object->SetActive(false);
    face_->object->SetActive(true);
    face_->SetGoods(item_.type, item_.id, item_.amount, item_.isNew);
}
