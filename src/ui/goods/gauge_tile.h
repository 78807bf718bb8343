#pragma once

#include "ui/goods/goods_item.h"

class Gauge;

// A tile with a bar below it. The bar compares the copies that the player has with those that he needs for
// the next awakening, or to combine them into the next weapon. For monsters it shows the kills for the next
// level.
class GaugeTile : public GoodsItem {
public:
    Gauge* gauge = nullptr;

    void Bind(Binder& bind) override;
};
