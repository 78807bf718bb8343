#pragma once

#include "ui/goods/goods_item.h"

class Particles;

// One of the goods that a draw reveals: new ones are marked, rare ones burst.
class RevealedGoodsItem : public GoodsItem {
public:
    void SetScale(int count);  // smaller bursts where many are shown
    void SetActiveEffects(int rarity);
    void SetGoods(int type, int id, const BigInt& count, bool isNew = false) override;
    void Bind(Binder& bind) override;

private:
    void StopEffects();

    Image* newMark_ = nullptr;
    Object *aura_ = nullptr, *burstGroup_ = nullptr;  // the aura of high rarities, and the bursts
    std::vector<Particles*> bursts_;                  // by rarity, from 1 on
    int playing_ = -1;
};
