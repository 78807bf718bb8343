#pragma once

#include "data/records/goods.h"
#include "data/records/move_type.h"
#include "growth/bag/armor_workshop.h"
#include "growth/kit/preset_editor.h"
#include "ui/plan/tab_panel.h"

class CompareCard;
class CostButton;
class DetailPane;
class Image;
class Object;
class EquipmentSlots;
class SetPicker;
class SelectableList;

// The tab for armor: a list of all owned pieces, the equipped set, and a comparison of the selected piece
// with the equipped one. While no piece is selected, a pane shows the effects of the whole set.
class ArmorPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void Leave() override;
    void ScreenClosed() override { sets_.Close(); }
    bool HasBadge() const override;

private:
    static constexpr int None = -1;

    const cArmor* Selected() const;
    int ListIndexOf(int id) const;
    void ShowPart(int part);
    void Select(const cArmor* piece);
    void DrawSlots();
    void DrawSelected(const cArmor& piece);
    void DrawTotals();
    void DrawBottomButtons();
    void Equip(const cArmor& piece);
    void EquipSelected();
    void EquipBest();
    void UnequipSelected();

    PresetEditor sets_{PresetEditor::Kind::Armor};
    ArmorWorkshop workshop_{screen_};
    SelectableList* list_ = nullptr;
    CompareCard* compareCard_ = nullptr;
    DetailPane* totals_ = nullptr;
    SetPicker* setPicker_ = nullptr;
    EquipmentSlots* slots_ = nullptr;
    Object* showAll_ = nullptr;
    Image* lockIcon_ = nullptr;
    CostButton *equip_ = nullptr, *unequip_ = nullptr, *dismantle_ = nullptr, *equipBest_ = nullptr,
               *dismantleAll_ = nullptr;
    int shownPart_ = GoodsType::Armor;  // GoodsType::Armor shows all parts.
    int selectedId_ = None;
};
