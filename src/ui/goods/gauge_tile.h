#pragma once

#include "ui/goods/goods_item.h"

class Gauge;

// A tile with a bar below it. The bar shows the copies, or a monster's kills, that the player has for the
// next weapon, awakening or level.
class GaugeTile : public GoodsItem {
public:
    Gauge* gauge = nullptr;

    void Bind(Binder& bind) override;
};
