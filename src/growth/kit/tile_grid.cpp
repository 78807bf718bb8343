/*
 * Makes tiles from the template "Tile" as they are needed and keeps them for later calls, which
 * hide the surplus instead of destroying it.
 */
#include "growth/kit/tile_grid.h"

#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(TileGrid)

void TileGrid::AddTile() {
    // The index is also the tile's place in tiles_, so onTap receives the same number as `draw`.
    const int index = int(tiles_.size());
    Object* tile = ScreenFile::MakeFromTemplate("Tile", object);
    tile->Rename("tile" + std::to_string(index));
    tile->Get<Button>()->onClick = [this, index] {
        ButtonSound::Play();
        if (const auto tap = onTap) tap(index);  // This is a copy, since a redraw may replace onTap.
    };
    tiles_.push_back(tile->Get<GoodsItem>());
}

void TileGrid::Show(int count, const std::function<void(GoodsItem& tile, int index)>& draw) {
    while (std::ssize(tiles_) < count) AddTile();
    // A count of 0 hides all tiles.
    for (int n = 0; GoodsItem * tile : tiles_) tile->object->SetActive(n++ < count);
    object->Get<LayoutGroup>()->Arrange();
    for (int n = 0; n < count; ++n) draw(*tiles_[n], n);
}
