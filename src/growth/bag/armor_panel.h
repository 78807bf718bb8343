#pragma once

#include "data/records/goods.h"
#include "data/records/move_type.h"
#include "growth/bag/armor_workshop.h"
#include "growth/kit/preset_editor.h"
#include "ui/plan/tab_panel.h"

class CompareCard;
class CostButton;
class Detail;
class Image;
class Object;
class Places;
class PowerPlate;
class SetPicker;
class Shelf;

// The armour that is held, the set that is worn, and the chosen piece against the one in its place. While
// none is chosen the pane tells what the set gives.
class ArmorPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    void ScreenClosed() override { sets_.Close(); }
    bool Badge() const override;

private:
    static constexpr int None = -1;

    const cArmor* Chosen() const;
    int CellOf(int id) const;
    void Filter(int part);
    void Choose(const cArmor* piece);
    void DrawPlaces();
    void DrawChosen(const cArmor& piece);
    void DrawTotals();
    void DrawFoot();
    bool Wear(const cArmor& piece);
    void WearChosen();
    void WearBest();
    void TakeOff();

    PresetEditor sets_{PresetEditor::Kind::Armor};
    ArmorWorkshop workshop_{screen_};
    Shelf* shelf_ = nullptr;
    CompareCard* compare_ = nullptr;
    Detail* totals_ = nullptr;
    SetPicker* picker_ = nullptr;
    PowerPlate* power_ = nullptr;
    Places* places_ = nullptr;
    Object* showAll_ = nullptr;
    Image* padlock_ = nullptr;
    CostButton *wear_ = nullptr, *takeOff_ = nullptr, *dismantle_ = nullptr, *wearBest_ = nullptr,
               *dismantleAll_ = nullptr;
    int part_ = GoodsType::Armor;  // that the shelf shows; TArmor: all
    int chosen_ = None;            // a piece's id
};
