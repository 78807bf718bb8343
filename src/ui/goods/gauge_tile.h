#pragma once

#include "ui/goods/goods_item.h"

class Gauge;

// A tile with a bar below it. The bar shows the copies that the player has for the next weapon or
// awakening, or the level if no more copies are needed. For monsters it shows the kills for the next level.
class GaugeTile : public GoodsItem {
public:
    Gauge* gauge = nullptr;

    void Bind(Binder& bind) override;
};
