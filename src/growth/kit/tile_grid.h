#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"

class GoodsItem;

// Shows tiles in a grid, such as the monsters of a book set. They are named "tile0", "tile1" …
class TileGrid : public Component {
public:
    std::function<void(int index)> onTap;

    void Show(int count, const std::function<void(GoodsItem& tile, int index)>& draw);

    // Returns how many lines `count` tiles need, at least 1.
    static int LineCount(int count, int columns) { return count > 0 ? (count - 1) / columns + 1 : 1; }

private:
    void AddTile();

    std::vector<GoodsItem*> tiles_;
};
