#pragma once

#include "ui/goods/goods_item.h"

class Gauge;

// A tile with a bar below it. The bar shows how many copies the player has towards the next weapon,
// awakening or level.
class GaugeTile : public GoodsItem {
public:
    Gauge* gauge = nullptr;

    void Bind(Binder& bind) override;
};
