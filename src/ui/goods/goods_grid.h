#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

class GoodsItem;
struct nGoods;

// Shows some goods in a layout, each in a copy of the template that the attribute `set.tile` names. Tiles are
// created when they are first needed. A tile's child "select" is visible while the tile is selected.
class GoodsGrid : public Component {
public:
    void Bind(Binder& bind) override;

    std::function<void(int index)> onTap;  // Set this before Show. By default a tap explains the goods.
    void Show(const std::vector<nGoods>& goods);
    GoodsItem& Tile(size_t index);  // Creates the tile if there is none yet.
    void Select(int index);         // -1 selects nothing.

private:
    std::string template_ = "GoodsItem";
    std::vector<GoodsItem*> tiles_;
};
