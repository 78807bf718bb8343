#include "growth/summon/spotlight.h"

#include "assets/sounds.h"
#include "engine/base/big_int.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/summon/finds.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"

REGISTER_COMPONENT(Spotlight)

namespace {

constexpr float Coming = 0.3f, StayingNew = 1.1f, StayingRare = 1.7f;  // seconds

}  // namespace

void Spotlight::Bind(Binder& bind) {
    bind.Part("rays", rays_);
    bind.Part("glow", glow_);
    bind.Part("picture", picture_);
    bind.Part("nameText", name_);
    bind.Part("new", new_);
    bind.Part("confetti", confetti_);
}

float Spotlight::Present(const Find& find) {
    const bool rare = find.rarity >= Find::Rare;
    const Color ink = GoodsLook::InkOf(find.rarity);
    object->SetActive(true);
    picture_->SetGoods(find.type, find.id, find.amount > 1 ? find.amount : -1);
    name_->SetText(FormatString::GetGoodsName(find.type, find.id));
    name_->color = ink;
    rays_->color = ink.WithAlpha(0.45f);
    glow_->color = ink;
    new_->SetActive(find.isNew);
    rare ? confetti_->Play() : confetti_->Stop(true);
    Sounds::PlayInterface(SoundName::None, SoundName::None, rare ? SoundName::RareFind : SoundName::GetGoods);

    const auto grow = [this](float size) { picture_->object->SetScale(size); };
    grow(0);
    Tween::Run(object, Coming, grow).With(Ease::OutBack).OnRealTime();
    return rare ? StayingRare : StayingNew;
}

void Spotlight::Hide() {
    object->SetActive(false);
}
