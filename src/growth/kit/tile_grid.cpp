#include "growth/kit/tile_grid.h"

#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(TileGrid)

void TileGrid::AddTile() {
    const int n = int(tiles_.size());
    Object* tile = ScreenFile::Make("Tile", object);
    tile->Rename("tile" + std::to_string(n));
    tile->Get<Button>()->onClick = [this, n] {
        ButtonSound::Play();
        if (const auto tap = onTap) tap(n);  // a copy: drawing anew may replace it
    };
    tiles_.push_back(tile->Get<GoodsItem>());
}

void TileGrid::Show(int count, const std::function<void(GoodsItem& tile, int n)>& draw) {
    while (std::ssize(tiles_) < count) AddTile();
    for (int n = 0; GoodsItem * tile : tiles_) tile->object->SetActive(n++ < count);
    object->Get<LayoutGroup>()->Arrange();
    for (int n = 0; n < count; ++n) draw(*tiles_[n], n);
}
