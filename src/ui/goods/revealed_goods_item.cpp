/*
 * Draws a summoned tile in two passes and plays its effects. SetGoods lets the base class store
 * and draw the goods, then replaces the count, stops the old effects, draws again with the full
 * rank and starts the new burst and aura. ScaleEffects sets the size of the effects separately
 * from that.
 */
#include "ui/goods/revealed_goods_item.h"

#include <algorithm>

#include "assets/assets.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/player.h"
#include "ui/goods/goods_look.h"

REGISTER_COMPONENT(RevealedGoodsItem)

namespace {

constexpr int TreasureFrame = 8, TreasureBurstRarity = 4;
constexpr int MinAuraRarity = 4;
constexpr float SmallEffectScale = 0.7f;

}  // namespace

void RevealedGoodsItem::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("newImage", newMark_);
    bind.Part("rareAura", aura_);
    aura_->SetIndex(0);  // Above the picture, it would wash out the best items.
    bind.Part("efcs", burstGroup_);
    for (int i = 0; burstGroup_ && i < burstGroup_->ChildCount(); ++i)
        bursts_.push_back(burstGroup_->Child(i)->Get<Particles>());
}

void RevealedGoodsItem::ScaleEffects(int drawCount) {
    // After more draws than those of a summon's second button, the tiles are usually small.
    const float scale = drawCount <= DataHandler::Const->secondButtonGacha ? 1 : SmallEffectScale;
    aura_->SetScale(scale);
    burstGroup_->SetScale(scale);
}

void RevealedGoodsItem::StopEffects() {
    aura_->SetActive(false);
    if (lastBurst_ < 0) return;
    constexpr bool clear = true;
    bursts_[lastBurst_]->Stop(clear);
    bursts_[lastBurst_]->object->SetActive(false);
}

void RevealedGoodsItem::SetActiveEffects(int rarity) {
    // Rarities above the last burst share it: with 5 bursts, rarity 7 gives index 4. Rarity 0, or
    // no bursts at all, gives -1 and plays nothing.
    lastBurst_ = std::min(rarity, int(bursts_.size())) - 1;
    if (lastBurst_ < 0) return;
    bursts_[lastBurst_]->object->SetActive(true);
    bursts_[lastBurst_]->Play();
}

void RevealedGoodsItem::SetGoods(int type, int id, const BigInt& count) {
    GoodsItem::SetGoods(type, id, count);
    SetCount(count <= 1 || type == GoodsType::AdsRemove ? std::string() : count.ToString());
    SetNew(false);
    // This has to come before SetActiveEffects, which overwrites lastBurst_, the only record of
    // the burst to stop.
    StopEffects();

    // Passing the rank lets a pet spirit show its rarity here, which the two-argument look of the
    // base class leaves out.
    GoodsLook look = GoodsLook::Of(type, id, GoodsRank::Of(type, id));
    const bool treasure = type == GoodsType::Treasure;
    if (treasure) look.frame = TreasureFrame;
    Draw(look, Assets::GetIcon(type, id));
    if (look.hasBurst || treasure) SetActiveEffects(treasure ? TreasureBurstRarity : look.rarity);
    // Armor has no burst, so it gets no aura, however rare it is.
    aura_->SetActive(look.hasBurst && look.rarity >= MinAuraRarity);
}

void RevealedGoodsItem::SetNew(bool isNew) {
    newMark_->object->SetActive(isNew);
}
