/*
 * Runs the armor tab. Taps change the shown part, the selected id or the shown set, and Draw
 * rebuilds the lists, slots and panes from these and the stored armor. Changes to the worn pieces
 * go through the set editor in two steps, first an edit and then Apply, while locking and
 * dismantling are left to the workshop.
 */
#include "growth/bag/armor_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/kit/armor_slots.h"
#include "growth/kit/compare_card.h"
#include "growth/kit/reroller.h"
#include "store/derived/stat_totals.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/equipment_slots.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;
using ArmorSlots::SlotOf;
using LocalizationText::GetText;

namespace {

// Compares addresses and not ids, so this needs a reference to the stored piece. A copy of a worn
// piece would not count as equipped.
bool IsEquipped(const cArmor& piece) {
    return GetEquippedArmor(piece.type) == &piece;
}

void DrawTile(GoodsItem& tile, const cArmor& piece) {
    tile.SetArmor(piece);
    tile.SetMarks(
        {.checked = IsEquipped(piece), .badge = armors.marks.Has(piece.id), .locked = piece.isLock});
}

}  // namespace

void ArmorPanel::Bind(Binder& bind) {
    bind.Part("sheet/armor/shelf", list_);
    bind.Part("sheet/armor/totals", totals_);
    bind.Part("sheet/armor/piece", compareCard_);
    bind.Part("sheet/armor/piece/buttons/lockButton/icon", lockIcon_);
    bind.Part("sheet/armor/piece/buttons/dismantle", dismantle_);
    bind.Part("sheet/armor/piece/buttons/takeOff", unequip_);
    bind.Part("sheet/armor/piece/buttons/wear", equip_);
    bind.Part("stage/wardrobe/sets", setPicker_);
    bind.Part("stage/wardrobe/slots", slots_);
    bind.Part("stage/wardrobe/heroButton/all", showAll_);
    bind.Part("stage/wardrobe/foot/wearBest", equipBest_);
    bind.Part("stage/wardrobe/foot/dismantleAll", dismantleAll_);

    BindTap(bind, "Wear", [this] { EquipSelected(); });
    BindTap(bind, "WearBest", [this] { EquipBest(); });
    BindTap(bind, "TakeOff", [this] { UnequipSelected(); });
    // Needs a selected piece, as do the actions to wear, take off and dismantle one. Their buttons
    // lie in the pane that Draw shows only during a selection.
    BindTap(bind, "Lock", [this] { workshop_.ToggleLock(*Selected()); });
    BindTap(bind, "Dismantle", [this] {
        const cArmor& piece = *Selected();
        workshop_.ConfirmDismantle(
            piece, sets_.IsInAnySet(piece.id, PresetEditor::OneSlot(GetArmorSlotIndex(piece.type))));
    });
    BindTap(bind, "DismantleAll", [this] { workshop_.ConfirmDismantleAll(); });
    BindTap(bind, "ShowAllArmor", [this] { ShowPart(GoodsType::Armor); });

    // The position counts within the shown part. This relies on GetArmorByIndex using the same
    // order as GetArmorIds, which ListIndexOf searches.
    list_->onSelect = [this](int n) {
        Select(GetArmorByIndex(shownPart_, n));
        screen_.Refresh();
    };
    // ShowPart clears the selection, so the worn piece must be selected after it. If the slot is
    // empty, the null pointer leaves nothing selected.
    slots_->onTap = [this](int slot) {
        ShowPart(ArmorSlots::Parts[slot]);
        Select(GetEquippedArmor(shownPart_));
        screen_.Refresh();
    };
    setPicker_->onSelect = [this](int set) {
        sets_.ShowSet(set);
        screen_.PlayPose();
        screen_.Refresh();
    };
}

void ArmorPanel::Enter(eMoveType jump) {
    AddRecord(eCondition::OpenArmor, 1);
    sets_.Open();
    // Relies on the parts having the same order in both enums: a jump that is 2 after ArmorCap
    // shows the part that is 2 after GoodsType::ArmorCap. Other jumps show all parts.
    const bool opensPart = jump >= eMoveType::ArmorCap && jump <= eMoveType::ArmorGlove;
    ShowPart(opensPart ? GoodsType::ArmorCap + int(jump) - int(eMoveType::ArmorCap) : GoodsType::Armor);
}

void ArmorPanel::Leave() {
    armors.marks.Clear();
}

bool ArmorPanel::HasBadge() const {
    return armors.marks.HasAny();
}

// Looks the piece up by id on each call instead of keeping a pointer, since dismantling changes
// the stored armor. Callers take null as "nothing selected".
const cArmor* ArmorPanel::Selected() const {
    return GetArmorById(selectedId_);
}

int ArmorPanel::ListIndexOf(int id) const {
    const std::vector<int>& ids = GetArmorIds(shownPart_);
    const auto found = std::ranges::find(ids, id);
    return found != ids.end() ? int(found - ids.begin()) : SelectableList::None;
}

void ArmorPanel::ShowPart(int part) {
    shownPart_ = part;
    selectedId_ = None;
    list_->Show<GoodsItem>(int(GetArmorIds(part).size()), [this](GoodsItem& tile, int n) {
        if (const cArmor* piece = GetArmorByIndex(shownPart_, n)) DrawTile(tile, *piece);
    });
}

// Selecting a piece counts as having seen it, so its mark goes away. Null clears the selection.
void ArmorPanel::Select(const cArmor* piece) {
    selectedId_ = piece ? piece->id : None;
    armors.marks.Remove(selectedId_);
}

void ArmorPanel::Draw() {
    // Pieces may have been added or dismantled since the last drawing, so the count comes first
    // and then the row is found again from the id. If a piece above row 5 is gone, the selection
    // moves to row 4 and stays on the same piece.
    list_->SetCount(int(GetArmorIds(shownPart_).size()));
    if (const int index = ListIndexOf(selectedId_); index != list_->Selected()) list_->Select(index);
    const cArmor* piece = Selected();
    compareCard_->object->SetActive(piece != nullptr);
    totals_->object->SetActive(!piece);
    piece ? DrawSelected(*piece) : DrawTotals();
    DrawSlots();
    DrawBottomButtons();
}

void ArmorPanel::DrawSlots() {
    setPicker_->Show(PresetEditor::SetCount, sets_.ShownSet());
    ArmorSlots::Show(*slots_, sets_.ShownSet());
    // Dims the slots of the other parts while the list is limited to one. With all parts shown, no
    // slot is dimmed.
    for (const int part : ArmorSlots::Parts)
        slots_->SetDimmed(SlotOf(part), shownPart_ != GoodsType::Armor && shownPart_ != part);
    // The selected piece goes before the shown part, so the marked slot follows the selection even
    // while the list shows all parts.
    slots_->Select(SlotOf(Selected() ? Selected()->type : shownPart_));
    showAll_->SetActive(shownPart_ != GoodsType::Armor);
}

void ArmorPanel::DrawSelected(const cArmor& piece) {
    compareCard_->Show(piece, GetEquippedArmor(piece.type));
    lockIcon_->SetSprite(Assets::GetLockIcon(piece.isLock));
    equip_->object->SetActive(!IsEquipped(piece));
    unequip_->object->SetActive(IsEquipped(piece));
    dismantle_->SetPrice();
    if (piece.isLock) dismantle_->SetLockReason(GetText("armor_locked"));
}

// Lists the set's base effects, and below them all extra abilities: first those that the set has, then the
// others in a faint color.
void ArmorPanel::DrawTotals() {
    using enum eEffectType;
    const auto extraValue = [](eEffectType type) {
        return StatTotals::Instance.Value(StatSource::ArmorExtra, type);
    };
    InfoLines& lines = totals_->Show(Text::Format(GetText("skill_preset"), sets_.ShownSet() + 1));
    lines.AddHeading("all_effectbase");
    for (const eEffectType type : {AtkBase, HpBase, DefBase})
        lines.AddEffect(type, StatTotals::Instance.Value(StatSource::ArmorBase, type));

    std::vector effects = Reroller::RollableEffects();
    for (const eEffectType type : {DmgDec, Mov})  // No reroll gives these, but armor may have them.
        if (std::ranges::count(effects, type) == 0) effects.push_back(type);
    // The partition is stable, so both groups keep their order. If A, B, C and D have the values
    // 0, 5, 0 and 3, the lines are B, D, A, C.
    std::ranges::stable_partition(effects, [&](eEffectType type) { return extraValue(type) != 0; });
    lines.AddHeading("all_extraefc");
    for (const eEffectType type : effects)
        lines.AddEffect(type, extraValue(type),
                        extraValue(type) != 0 ? TextColors::Value : TextColors::Faint);
}

void ArmorPanel::DrawBottomButtons() {
    // Both buttons work on all parts, so they are locked only if the player owns no armor at all,
    // whatever the list shows.
    for (CostButton* button : {equipBest_, dismantleAll_}) {
        button->SetPrice();
        if (armors.sortedIds.empty()) button->SetLockReason(GetText("armor_none"));
    }
}

// Only edits the set. The caller must call Apply afterwards, which lets EquipBest change several
// slots and apply them once.
void ArmorPanel::Equip(const cArmor& piece) {
    const int slotInSet = GetArmorSlotIndex(piece.type);
    if (sets_.Equip(piece.id, slotInSet, PresetEditor::OneSlot(slotInSet)))
        slots_->PlayFlyIn(SlotOf(piece.type), list_->Cell(ListIndexOf(piece.id)));
}

void ArmorPanel::EquipSelected() {
    Equip(*Selected());
    if (sets_.Apply()) screen_.PlayPose();
}

// Equips the first piece of each part's list, which is its best one.
void ArmorPanel::EquipBest() {
    // A part without any armor has no first piece and is skipped, so its slot stays as it is.
    for (const int part : ArmorSlots::Parts)
        if (const cArmor* best = GetArmorByIndex(part, 0)) Equip(*best);
    if (sets_.Apply()) screen_.PlayPose();
    // Ends the selection, so the next drawing shows the totals of the new set instead of a single
    // piece.
    selectedId_ = None;
}

// Empties the slot for the selected piece's type without comparing the piece itself. DrawSelected
// shows the button only while that piece is the worn one.
void ArmorPanel::UnequipSelected() {
    sets_.Unequip(GetArmorSlotIndex(Selected()->type));
    sets_.Apply();
}
