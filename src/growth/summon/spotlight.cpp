/*
 * Fills in and shows one item at a time, colored by its rarity, with confetti and another sound if
 * it is rare. The component doesn't time its own end: it returns how long the item should stay,
 * and the caller waits that long and then calls Hide.
 */
#include "growth/summon/spotlight.h"

#include "assets/sounds.h"
#include "engine/base/big_int.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/summon/summoned_item.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"

REGISTER_COMPONENT(Spotlight)

namespace {

constexpr float AppearSeconds = 0.3f, NewItemSeconds = 1.1f, RareItemSeconds = 1.7f;

}  // namespace

void Spotlight::Bind(Binder& bind) {
    bind.Part("rays", rays_);
    bind.Part("glow", glow_);
    bind.Part("picture", picture_);
    bind.Part("nameText", name_);
    bind.Part("new", newMark_);
    bind.Part("confetti", confetti_);
}

float Spotlight::Show(const SummonedItem& item) {
    const bool rare = item.rarity >= SummonedItem::Rare;
    const Color color = GoodsLook::TextColorOf(item.rarity);
    object->SetActive(true);
    picture_->SetGoods(item.type, item.id, item.amount > 1 ? item.amount : -1);
    name_->SetText(FormatString::GetGoodsName(item.type, item.id));
    name_->color = color;
    rays_->color = color.WithAlpha(0.45f);
    glow_->color = color;
    newMark_->SetActive(item.isNew);
    constexpr bool clear = true;
    // Clearing also removes particles still in flight, so that confetti of a rare item doesn't
    // linger over the next one.
    rare ? confetti_->Play() : confetti_->Stop(clear);
    Sounds::PlayInterface(SoundName::None, SoundName::None, rare ? SoundName::RareFind : SoundName::GetGoods);

    const auto grow = [this](float size) { picture_->object->SetScale(size); };
    // Applied at once, so the picture isn't seen at full size before the tween's first step.
    grow(0);
    Tween::Run(object, AppearSeconds, grow).SetEase(Ease::OutBack).UseRealTime();
    // The time includes the 0.3 seconds of growing, which start now.
    return rare ? RareItemSeconds : NewItemSeconds;
}

void Spotlight::Hide() {
    object->SetActive(false);
}
