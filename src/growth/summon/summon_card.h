#pragma once

#include "engine/scene/component.h"
#include "engine/scene/tween.h"
#include "growth/summon/finds.h"

class Image;
class RevealedGoodsItem;

// A card of the result. It lies face down in the colour of its rarity until it is turned.
class SummonCard : public Component {
public:
    void Deal(const Find& find, float size, int drawn);  // `drawn`: the number of cards
    void Turn(bool slowly);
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
