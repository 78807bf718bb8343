#pragma once

#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;
class GoodsItem;

// An improvement of an item, and the materials that it needs.
struct Recipe {
    struct Material {
        nGoods needed;
        int owned = 0;
    };
    nGoods used, result;               // The item before and after the improvement.
    std::string usedNote, resultNote;  // Shown in the corners of their tiles.
    std::vector<Material> materials;
};

// Asks whether to improve an item with several materials. The "yes" button is enabled if the player has
// enough of each.
class MaterialsPopup : public GamePopup {
public:
    static void Open(const Recipe& recipe, PopupText text);

    void Bind(Binder& bind) override;

private:
    void ShowMaterials(const std::vector<Recipe::Material>& materials);

    GoodsItem *used_ = nullptr, *result_ = nullptr;
    GoodsGrid* materials_ = nullptr;
};
