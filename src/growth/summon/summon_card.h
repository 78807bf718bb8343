#pragma once

#include "engine/scene/component.h"
#include "engine/scene/tween.h"
#include "growth/summon/summoned_item.h"

class Image;
class RevealedGoodsItem;

// A card in the result of a summon. It lies face down until it is turned over. Its back is colored if the
// rarity is high.
class SummonCard : public Component {
public:
    // `drawCount` is that of the whole summon. If it is high, the card's effects are smaller.
    void Deal(const SummonedItem& item, float size, int drawCount);
    void TurnOver(bool animated);
    const SummonedItem& Item() const { return item_; }

    void Bind(Binder& bind) override;

private:
    void ShowFace();

    Object* body_ = nullptr;
    Image* back_ = nullptr;
    RevealedGoodsItem* face_ = nullptr;
    SummonedItem item_;
    bool turned_ = false;
    Tween turnTween_;
};
