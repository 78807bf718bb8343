#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

class GoodsItem;
struct nGoods;

// A handful of goods in a layout, each a copy of the template set.tile. Tiles are made when they are first
// needed; a child "select" marks the chosen one.
class GoodsGrid : public Component {
public:
    void Bind(Binder& bind) override;

    std::function<void(int index)> onTap;  // set before Show; without it a tile tells about its goods
    void Show(const std::vector<nGoods>& goods);
    GoodsItem& Tile(size_t index);
    void Select(int index);  // -1: none

private:
    std::string template_ = "GoodsItem";
    std::vector<GoodsItem*> tiles_;
};
