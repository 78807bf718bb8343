#pragma once

#include "ui/goods/goods_item.h"

class Gauge;

// A tile with a bar below it: the copies that lead to the next weapon, awakening or level.
class GaugeTile : public GoodsItem {
public:
    Gauge* gauge = nullptr;

    void Bind(Binder& bind) override;
};
