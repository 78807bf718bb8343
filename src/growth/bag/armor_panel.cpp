#include "growth/bag/armor_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/kit/armor_places.h"
#include "growth/kit/compare_card.h"
#include "growth/kit/reroller.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/places.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/power_plate.h"

using namespace DataHandler;
using ArmorPlaces::PlaceOf;
using LocalizationText::GetText;

namespace {

bool IsWorn(const cArmor& piece) {
    return GetWornArmor(piece.type) == &piece;
}

void DrawTile(GoodsItem& tile, const cArmor& piece) {
    tile.SetArmor(piece);
    tile.SetMarks({.worn = IsWorn(piece),
                   .badge = armors.marks.Has(piece.id),
                   .locked = piece.isLock,
                   .better = IsArmorBetter(piece)});
}

}  // namespace

void ArmorPanel::Bind(Binder& bind) {
    bind.Part("sheet/armor/shelf", shelf_);
    bind.Part("sheet/armor/totals", totals_);
    bind.Part("sheet/armor/piece", compare_);
    bind.Part("sheet/armor/piece/buttons/lockButton/icon", padlock_);
    bind.Part("sheet/armor/piece/buttons/dismantle", dismantle_);
    bind.Part("sheet/armor/piece/buttons/takeOff", takeOff_);
    bind.Part("sheet/armor/piece/buttons/wear", wear_);
    bind.Part("stage/plate", power_);
    bind.Part("stage/wardrobe/sets", picker_);
    bind.Part("stage/wardrobe/places", places_);
    bind.Part("stage/wardrobe/heroButton/all", showAll_);
    bind.Part("stage/wardrobe/foot/wearBest", wearBest_);
    bind.Part("stage/wardrobe/foot/dismantleAll", dismantleAll_);

    OnTap(bind, "Wear", [this] { WearChosen(); });
    OnTap(bind, "WearBest", [this] { WearBest(); });
    OnTap(bind, "TakeOff", [this] { TakeOff(); });
    OnTap(bind, "Lock", [this] { workshop_.TurnLock(*Chosen()); });
    OnTap(bind, "Dismantle", [this] {
        const cArmor& piece = *Chosen();
        workshop_.AskToDismantle(piece,
                                 sets_.InAnySet(piece.id, PresetEditor::Only(GetArmorSlotIndex(piece.type))));
    });
    OnTap(bind, "DismantleAll", [this] { workshop_.AskToDismantleAll(); });
    OnTap(bind, "ShowAllArmor", [this] { Filter(GoodsType::Armor); });

    shelf_->onSelect = [this](int n) {
        Choose(GetArmorByIndex(part_, n));
        screen_.Refresh();
    };
    places_->onTap = [this](int slot) {
        Filter(ArmorPlaces::Parts[slot]);
        const cArmor* worn = GetWornArmor(part_);
        Choose(worn ? worn : GetBestImprovement(part_));
        screen_.Refresh();
    };
    picker_->onPick = [this](int set) {
        sets_.Show(set);
        screen_.Pose();
        screen_.Refresh();
    };
}

void ArmorPanel::Enter(eMoveType jump) {
    AddRecord(eCondition::OpenArmor, 1);
    sets_.Open();
    const bool opensPart = jump >= eMoveType::ArmorCap && jump <= eMoveType::ArmorGlove;
    Filter(opensPart ? GoodsType::ArmorCap + int(jump) - int(eMoveType::ArmorCap) : GoodsType::Armor);
    Choose(GetBestImprovement(part_));
}

// Keeps the red dots of new pieces that would make the hero stronger.
void ArmorPanel::Leave() {
    armors.marks.RemoveIf([](int id) { return !IsArmorBetter(*GetArmorById(id)); });
    power_->Preview(0);
}

bool ArmorPanel::Badge() const {
    return armors.marks.Any();
}

const cArmor* ArmorPanel::Chosen() const {
    return GetArmorById(chosen_);
}

int ArmorPanel::CellOf(int id) const {
    const std::vector<int>& ids = GetArmorIndexes(part_);
    const auto found = std::ranges::find(ids, id);
    return found != ids.end() ? int(found - ids.begin()) : Shelf::None;
}

void ArmorPanel::Filter(int part) {
    part_ = part;
    chosen_ = None;
    shelf_->Show<GoodsItem>(int(GetArmorIndexes(part).size()), [this](GoodsItem& tile, int n) {
        if (const cArmor* piece = GetArmorByIndex(part_, n)) DrawTile(tile, *piece);
    });
}

void ArmorPanel::Choose(const cArmor* piece) {
    chosen_ = piece ? piece->id : None;
    armors.marks.Remove(chosen_);
}

void ArmorPanel::Draw() {
    shelf_->SetCount(int(GetArmorIndexes(part_).size()));
    if (const int cell = CellOf(chosen_); cell != shelf_->Selected()) shelf_->Select(cell);
    const cArmor* piece = Chosen();
    compare_->object->SetActive(piece != nullptr);
    totals_->object->SetActive(!piece);
    piece ? DrawChosen(*piece) : DrawTotals();
    power_->Preview(piece ? PowerGainedBy(*piece) : 0);
    DrawPlaces();
    DrawFoot();
}

void ArmorPanel::DrawPlaces() {
    picker_->Show(PresetEditor::Sets, sets_.Shown());
    ArmorPlaces::Show(*places_, sets_.Shown());
    for (const int part : ArmorPlaces::Parts)
        places_->SetPale(PlaceOf(part), part_ != GoodsType::Armor && part_ != part);
    places_->Select(PlaceOf(Chosen() ? Chosen()->type : part_));
    showAll_->SetActive(part_ != GoodsType::Armor);
}

void ArmorPanel::DrawChosen(const cArmor& piece) {
    compare_->Show(piece, GetWornArmor(piece.type));
    padlock_->SetSprite(Assets::GetLockIcon(piece.isLock));
    wear_->object->SetActive(!IsWorn(piece));
    ShowAsMain(*wear_->button, IsArmorBetter(piece));
    takeOff_->object->SetActive(IsWorn(piece));
    dismantle_->Offer();
    if (piece.isLock) dismantle_->Refuse(GetText("armor_locked"));
}

// Lists the effects of the set first. Those that it lacks follow in a faint color.
void ArmorPanel::DrawTotals() {
    using enum eEffectType;
    const auto bonus = [](eEffectType type) {
        return StatTotals::Instance.Part(StatSource::ArmorExtra, type);
    };
    Lines& lines = totals_->Show(Text::Format(GetText("skill_preset"), sets_.Shown() + 1));
    lines.Heading("all_effectbase");
    for (const eEffectType type : {AtkBase, HpBase, DefBase})
        lines.Effect(type, StatTotals::Instance.Part(StatSource::ArmorBase, type));

    std::vector effects = Reroller::Kinds();
    std::ranges::stable_partition(effects, [&](eEffectType type) { return bonus(type) != 0; });
    lines.Heading("all_extraefc");
    for (const eEffectType type : effects)
        lines.Effect(type, bonus(type), bonus(type) != 0 ? Ink::Value : Ink::Faint);
}

void ArmorPanel::DrawFoot() {
    const bool canImprove = GetBestImprovement(GoodsType::Armor) != nullptr;
    for (CostButton* button : {wearBest_, dismantleAll_}) button->Offer();
    if (!canImprove) wearBest_->Refuse(GetText("armor_best_worn"));
    if (armors.order.empty())
        for (CostButton* button : {wearBest_, dismantleAll_}) button->Refuse(GetText("armor_none"));
    wearBest_->SetBadge(canImprove);
}

bool ArmorPanel::Wear(const cArmor& piece) {
    const int slot = GetArmorSlotIndex(piece.type);
    if (!sets_.Put(piece.id, slot, PresetEditor::Only(slot))) return false;
    armors.marks.Remove(piece.id);
    places_->FlyIn(PlaceOf(piece.type), shelf_->Cell(CellOf(piece.id)));
    return true;
}

void ArmorPanel::WearChosen() {
    if (Wear(*Chosen()) && sets_.Apply()) screen_.Pose();
}

// Equips one piece at a time, since each of them changes how much the next one adds.
void ArmorPanel::WearBest() {
    const cArmor* best = GetBestImprovement(GoodsType::Armor);
    if (best) screen_.Pose();
    for (; best && Wear(*best) && sets_.Apply(); best = GetBestImprovement(GoodsType::Armor)) {
    }
    chosen_ = None;
}

void ArmorPanel::TakeOff() {
    sets_.Release(GetArmorSlotIndex(Chosen()->type));
    sets_.Apply();
}
