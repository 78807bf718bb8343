#pragma once

#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;
class GoodsItem;

// What something becomes, and what that takes.
struct Recipe {
    struct Material {
        nGoods needed;
        int held = 0;
    };
    nGoods used, result;
    std::string usedNote, resultNote;  // in the corners of their tiles
    std::vector<Material> materials;
};

// Turning something into something better with several materials. Yes works when there is enough of each.
class MaterialsPopup : public GamePopup {
public:
    static void Open(const Recipe& recipe, PopupText text);

    void Bind(Binder& bind) override;

private:
    void ShowMaterials(const std::vector<Recipe::Material>& materials);

    GoodsItem *used_ = nullptr, *result_ = nullptr;
    GoodsGrid* materials_ = nullptr;
};
