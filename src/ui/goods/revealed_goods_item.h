#pragma once

#include "ui/goods/goods_item.h"

class Particles;

// A tile for goods that a summon reveals. New ones are marked, and weapons, pets, skills and treasures
// appear with a burst.
class RevealedGoodsItem : public GoodsItem {
public:
    void ScaleEffects(int drawCount);   // Makes the effects smaller if a summon has many draws.
    void SetActiveEffects(int rarity);  // Plays the burst for a rarity.
    void SetGoods(int type, int id, const BigInt& count) override;
    void SetNew(bool isNew);  // Call this after setting the goods.
    void Bind(Binder& bind) override;

private:
    void StopEffects();

    Image* newMark_ = nullptr;
    Object *aura_ = nullptr, *burstGroup_ = nullptr;  // The aura is for high rarities only.
    std::vector<Particles*> bursts_;                  // The first one is for rarity 1.
    int lastBurst_ = -1;                              // The index in bursts_, or -1.
};
