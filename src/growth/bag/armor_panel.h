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

// The tab for armor: a list of all owned pieces, the set that the hero wears, and a comparison of the
// selected piece with the worn one. While no piece is selected, a pane shows the effects of the whole set.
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
    int part_ = GoodsType::Armor;  // GoodsType::Armor shows all parts.
    int chosen_ = None;
};
