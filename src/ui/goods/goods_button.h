#pragma once

#include "engine/scene/component.h"

// Keeps which goods its object is about.
class GoodsButton : public Component {
public:
    int GoodsType = 0, GoodsId = 0;

    void SetGoods(int type, int id);
    void Bind(Binder& bind) override;
};
