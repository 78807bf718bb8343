#include "ui/goods/revealed_goods_item.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/global.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_look.h"

REGISTER_COMPONENT(RevealedGoodsItem)

namespace {

constexpr int treasureFrame = 8, treasureBurst = 4;
constexpr int auraFrom = 4;  // rarity
constexpr float smaller = 0.7f;

}  // namespace

void RevealedGoodsItem::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("imgNew", imgNew);
    bind.Part("efca", trfEfcA);
    bind.Part("efcs", trfEfc);
    for (int i = 0; trfEfc && i < trfEfc->ChildCount(); ++i)
        ptcEfcs.push_back(trfEfc->Child(i)->Get<Particles>());
}

void RevealedGoodsItem::SetScale(int count) {
    const float scale = count <= DataHandler::Const->secondButtonGacha ? 1 : smaller;
    trfEfcA->SetScale(scale);
    trfEfc->SetScale(scale);
}

void RevealedGoodsItem::StopEffects() {
    trfEfcA->SetActive(false);
    if (iPlayEfc < 0) return;
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->Stop(true);
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->object->SetActive(false);
}

void RevealedGoodsItem::SetActiveEffects(int rarity) {
    iPlayEfc = std::min(rarity, static_cast<int>(ptcEfcs.size())) - 1;
    if (iPlayEfc < 0) return;
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->object->SetActive(true);
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->Play();
}

void RevealedGoodsItem::SetGoods(int type, int id, const BigInt& count, bool pvp, bool isNew) {
    GoodsItem::SetGoods(type, id, count, pvp);
    SetCount(count <= 1 || type == cGoods::TAdsRemove ? std::string() : count.ToString());
    imgNew->object->SetActive(isNew);
    StopEffects();

    GoodsLook look = GoodsLook::Of(type, id, GoodsRank::Of(type, id));
    const bool treasure = type == cGoods::TTreasure;
    if (treasure) look.frame = treasureFrame;
    Draw(look, Assets::GetIcon(type, id));
    if (pvp) frame_->color = Global::NoColor;
    if (look.bursts || treasure) SetActiveEffects(treasure ? treasureBurst : look.rarity);
    trfEfcA->SetActive(look.bursts && look.rarity >= auraFrom);
}
