/*
 * Shows an item before and after an improvement, with a grid of the materials. Open fills the
 * tiles of the scene's popup and shows it. ShowMaterials fills the grid, replaces the count on
 * each tile with the owned and needed amounts, and enables "yes" accordingly.
 */
#include "ui/popups/materials_popup.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(MaterialsPopup)

void MaterialsPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("tiles/used", used_);
    bind.Part("tiles/result", result_);
    bind.Part("materials", materials_);
}

void MaterialsPopup::Open(const Recipe& recipe, PopupText text) {
    auto* popup = PopupLayer::Find<MaterialsPopup>();
    if (!popup) return;
    popup->used_->SetData(recipe.used);
    popup->used_->SetCornerText(recipe.usedNote);
    popup->result_->SetData(recipe.result);
    popup->result_->SetCornerText(recipe.resultNote);
    popup->ShowMaterials(recipe.materials);
    popup->Show(std::move(text), ItemDefaults);
}

void MaterialsPopup::ShowMaterials(const std::vector<Recipe::Material>& materials) {
    std::vector<nGoods> goods;
    for (const auto& material : materials) goods.push_back(material.needed);
    // The grid gets the goods in the order of the materials, so Tile(i) below belongs to
    // materials[i].
    materials_->Show(goods);
    bool enough = true;
    for (size_t i = 0; i < materials.size(); ++i) {
        const int owned = materials[i].owned, needed = goods[i].propertyCount.ToInt();
        GoodsItem& tile = materials_->Tile(i);
        // The "need" label shows both amounts, so the tile's own count is emptied.
        tile.SetCount({});
        PartOf<Label>(*tile.object, "need").SetText(FormatString::TextCountPerRed(owned, needed));
        // Owning 4 of 5 disables "yes", however many there are of the others. Without materials it
        // is enabled.
        enough &= owned >= needed;
    }
    EnableYes(enough);
}
