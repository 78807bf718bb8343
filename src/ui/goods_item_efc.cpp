/*
 * Shows a tile with a new mark, an aura and one of several bursts. SetGoods first lets
 * GoodsItem::SetGoods run, then replaces the count, stops the earlier effects, draws with the rank
 * from GoodsRank::Of and starts new effects that fit the look. iPlayEfc carries the index of the
 * burst from SetActiveEffects to the next StopEffects.
 */
#include "ui/goods_item_efc.h"

#include <algorithm>

#include "assets/addressable_mgr.h"
#include "core/global.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods_look.h"

REGISTER_COMPONENT(GoodsItemEfc)

namespace {

constexpr int treasureFrame = 8, treasureBurst = 4;
constexpr int auraFrom = 4;  // rarity
constexpr float smaller = 0.7f;

}  // namespace

void GoodsItemEfc::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("imgNew", imgNew);
    bind.Part("efca", trfEfcA);
    bind.Part("efcs", trfEfc);
    for (int i = 0; trfEfc && i < trfEfc->ChildCount(); ++i)
        ptcEfcs.push_back(trfEfc->Child(i)->Get<Particles>());
}

void GoodsItemEfc::SetScale(int count) {
    // A count equal to secondButtonGacha still gets full size; one more gets 0.7.
    const float scale = count <= DataHandler::Const->secondButtonGacha ? 1 : smaller;
    trfEfcA->SetScale(scale);
    trfEfc->SetScale(scale);
}

void GoodsItemEfc::StopEffects() {
    trfEfcA->SetActive(false);
    if (iPlayEfc < 0) return;
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->Stop(true);
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->object->SetActive(false);
}

void GoodsItemEfc::SetActiveEffects(int rarity) {
    // A rarity beyond the last burst uses the last: with 3 bursts, rarity 4 gives index 2. Rarity
    // 0 gives -1, and nothing plays.
    iPlayEfc = std::min(rarity, static_cast<int>(ptcEfcs.size())) - 1;
    if (iPlayEfc < 0) return;
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->object->SetActive(true);
    ptcEfcs[static_cast<size_t>(iPlayEfc)]->Play();
}

void GoodsItemEfc::SetGoods(int type, int id, const BigInt& count, bool pvp, bool isNew) {
    GoodsItem::SetGoods(type, id, count, pvp);
    SetCount(count <= 1 || type == cGoods::TAdsRemove ? std::string() : count.ToString());
    imgNew->object->SetActive(isNew);
    // StopEffects reads the old iPlayEfc, so it must run before SetActiveEffects replaces it.
    StopEffects();

    GoodsLook look = GoodsLook::Of(type, id, GoodsRank::Of(type, id));
    const bool treasure = type == cGoods::TTreasure;
    if (treasure) look.frame = treasureFrame;
    Draw(look, AddressableMgr::GetIcon(type, id));
    // Comes after Draw, so whatever Draw does to imgBg, a pvp tile ends with this color.
    if (pvp) imgBg->color = Global::CLR_Empty;
    if (look.bursts || treasure) SetActiveEffects(treasure ? treasureBurst : look.rarity);
    trfEfcA->SetActive(look.bursts && look.rarity >= auraFrom);
}
