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

constexpr float Turning = 0.2f;       // seconds
constexpr float Lifted = 0.2f;        // how much larger it is half way
constexpr float SmallestDrawn = 112;  // a smaller card shrinks as a whole, or its corners would meet the next
constexpr int PromisingFrom = 3;      // commoner cards look alike from behind

}  // namespace

void SummonCard::Bind(Binder& bind) {
    bind.Part("body", body_);
    bind.Part("body/back", back_);
    bind.Part("body/face", face_);
    face_->object->Child("rareAura")->MoveTo(0);  // over the picture, its light would bleach the best finds
}

void SummonCard::Deal(const Find& find, float size, int drawn) {
    find_ = find;
    turned_ = false;
    turning_.Kill();
    const float drawnAt = std::max(size, SmallestDrawn);
    object->SetSize({drawnAt, drawnAt});
    object->SetScale(size / drawnAt);
    body_->SetScale(1);
    face_->SetScale(drawn);
    face_->object->SetActive(false);
    back_->object->SetActive(true);
    back_->SetSprite(Assets::GetGradeIcon(find.rarity >= PromisingFrom ? find.rarity : GoodsLook::Neutral));
}

void SummonCard::Turn(bool slowly) {
    if (std::exchange(turned_, true)) return;
    if (!slowly) return ShowFace();
    const auto turn = [this](float progress) {
        const float flat = std::abs(1 - 2 * progress), size = 1 + Lifted * (1 - flat);
        body_->SetScale({flat * size, size});
        if (progress >= 0.5f && back_->object->ActiveSelf()) ShowFace();
    };
    turning_ = Tween::Run(object, Turning, turn).With(Ease::Linear).OnRealTime();
}

void SummonCard::ShowFace() {
    back_->object->SetActive(false);
    face_->object->SetActive(true);
    face_->SetGoods(find_.type, find_.id, find_.amount, false, find_.isNew);
}
