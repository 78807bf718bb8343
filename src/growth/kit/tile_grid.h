#pragma once

#include <functional>
#include <vector>

#include "engine/scene/component.h"

class GoodsItem;

// Any number of tiles in a grid layout, such as the members of a set in its row. They are named "tile0",
// "tile1" …
class TileGrid : public Component {
public:
    std::function<void(int n)> onTap;

    void Show(int count, const std::function<void(GoodsItem& tile, int n)>& draw);

    // The number of lines for that many tiles; at least 1.
    static int LineCount(int count, int columns) { return count > 0 ? (count - 1) / columns + 1 : 1; }

private:
    void AddTile();

    std::vector<GoodsItem*> tiles_;
};
