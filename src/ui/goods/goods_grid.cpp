/*
 * Shows a list of goods in tiles that it reuses between calls. Show asks Tile for each position,
 * hides the surplus tiles and clears the selection.
 */
#include "ui/goods/goods_grid.h"

#include "data/records/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"

REGISTER_COMPONENT(GoodsGrid)

void GoodsGrid::Bind(Binder& bind) {
    bind.Value("tile", template_);
}

GoodsItem& GoodsGrid::Tile(size_t index) {
    // Asking for index 4 with two tiles makes tiles 2, 3 and 4, so positions in tiles_ have no
    // gaps.
    while (tiles_.size() <= index) {
        const int newIndex = int(tiles_.size());
        Object* tile = ScreenFile::MakeFromTemplate(template_, object);
        tile->Rename("tile" + std::to_string(newIndex));
        // The handler keeps its index by value but reads onTap at the tap, so a later replacement
        // works for tiles wired here.
        if (onTap) tile->Get<Button>()->onClick = [this, newIndex] { onTap(newIndex); };
        tiles_.push_back(tile->Get<GoodsItem>());
    }
    return *tiles_[index];
}

void GoodsGrid::Show(const std::vector<nGoods>& goods) {
    for (size_t i = 0; i < goods.size(); ++i) Tile(i).SetData(goods[i]);
    for (size_t i = 0; i < tiles_.size(); ++i) tiles_[i]->object->SetActive(i < goods.size());
    Select(-1);
}

void GoodsGrid::Select(int index) {
    for (size_t i = 0; i < tiles_.size(); ++i)
        if (Object* mark = tiles_[i]->object->Child("select")) mark->SetActive(int(i) == index);
}
