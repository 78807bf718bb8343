#pragma once

#include "engine/scene/component.h"
#include "engine/scene/tween.h"
#include "growth/summon/finds.h"

class Image;
class RevealedGoodsItem;

// A card in the result of a summon. It lies face down, in the color of its rarity, until it is turned over.
class SummonCard : public Component {
public:
    void Deal(const Find& item, float size, int drawCount);
    void Turn(bool animated);
    bool Turned() const { return turned_; }
    const Find& Holds() const { return find_; }

    void Bind(Binder& bind) override;

private:
    void ShowFace();

    Object* body_ = nullptr;
    Image* back_ = nullptr;
    RevealedGoodsItem* face_ = nullptr;
    Find find_;
    bool turned_ = false;
    Tween turning_;
};
