/*
 * Lets the player choose, equip, enhance and awaken the items of a collection. A tap on a tile or
 * slot changes the shown set in `sets`, which is then applied, and the refresh leads back to Draw.
 * The selection is remembered for each goods type in `selectedIds_`, and the list, the detail pane
 * and the buttons follow it. While the panel is busy, taps that would change the selection or the
 * sets are turned away. Ids count from 1 but list rows from 0, so each crossing adds or takes away
 * 1.
 */
#include "growth/kit/collection_panel.h"

#include <algorithm>
#include <utility>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/equipment_slots.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"

using LocalizationText::GetText;

namespace {

std::string InGreen(const std::string& text) {
    return "<color=" + FormatString::TextColorCode(TextColors::Better) + ">" + text + "</color>";
}

// Shows the copies for the next awakening.
void FillGauge(Gauge& gauge, const Mastery& mastery) {
    if (mastery.IsFullyAwakened())
        gauge.SetMax();
    else
        gauge.SetCount(mastery.copies, mastery.copiesNeeded);
}

TileMarks MarksOf(const Mastery& mastery) {
    return {.owned = mastery.owned, .awakening = mastery.owned ? mastery.awakening : 0};
}

std::string AwakeningRefusal(const Mastery& mastery) {
    // The first obstacle gives the reason: an owned item below its top level is told to level up
    // even if it also lacks copies. An empty text means that it can be awakened.
    if (!mastery.owned) return GetText("collection_not_owned");
    if (!mastery.IsAtMaxLevel()) return Text::Format(GetText("bag_awaken_level"), mastery.maxLevel);
    if (mastery.CanAwaken()) return {};
    return Text::Format(GetText("collection_copies_needed"), mastery.copiesNeeded);
}

}  // namespace

void CollectionPanel::Bind(Binder& bind) {
    bind.Part("sheet/collection/shelf", list_);
    bind.Part("sheet/collection/detail", detail_);
    bind.Part("sheet/collection/detail/buttons/enhance", enhance_);
    bind.Part("sheet/collection/detail/buttons/awaken", awaken_);
    bind.Part("sheet/collection/detail/complete", completeText_);
    bind.Part("stage/team/sets", setPicker_);
    bind.Part("stage/team/slots", slots_);
    bind.Parts("stage/team/releases", releaseButtons_);
    bind.On("ReleaseSlot", this, &CollectionPanel::ReleaseSlot);
    bind.On("Enhance", this, &CollectionPanel::OnEnhance);
    BindTap(bind, "Awaken", [this] { Awaken(SelectedId()); });

    list_->onSelect = [this](int n) { TapTile(n + 1); };
    slots_->onTap = [this](int slot) { TapSlot(slot); };
    setPicker_->canSelect = [this](int) { return !IsBusy(); };
    setPicker_->onSelect = [this](int set) {
        sets.ShowSet(set);
        screen_.Refresh();
    };
}

void CollectionPanel::Enter(eMoveType) {
    DataHandler::AddRecord(kind_->openCondition, 1);
    const auto last = selectedIds_.find(ShownType());
    // The remembered item is taken up again only if it is owned; otherwise InitialSelection
    // chooses.
    const bool stillOwned = last != selectedIds_.end() && MasteryOf(ShownType(), last->second).owned;
    Select(stillOwned ? last->second : InitialSelection());
    list_->Show<GaugeTile>(Count(ShownType()), [this](GaugeTile& tile, int n) {
        DrawTile(tile, n + 1);
        DrawExtras(tile, n + 1);
        FillGauge(*tile.gauge, MasteryOf(ShownType(), n + 1));
    });
    list_->Select(SelectedId() - 1);
}

int CollectionPanel::InitialSelection() const {
    // Prefers the item in the kind's first slot, then the lowest id owned, then 1, so there is a
    // selection even with nothing owned. The range check passes over an id that is no item of this
    // type.
    if (const int equipped = sets.IdAt(kind_->slots.first); equipped >= 1 && equipped <= Count(ShownType()))
        return equipped;
    for (int id = 1; id <= Count(ShownType()); ++id)
        if (MasteryOf(ShownType(), id).owned) return id;
    return 1;
}

const CollectionPanel::Kind& CollectionPanel::KindOfSlot(int slot) const {
    // Takes the first kind whose last slot isn't before this one: with last slots 3 and 7, slot 5
    // belongs to the second. So `kinds_` must be sorted by slot, and some kind must cover each
    // slot, since the result is used without a check.
    return *std::ranges::find_if(kinds_, [slot](const Kind& kind) { return slot <= kind.slots.last; });
}

void CollectionPanel::Select(int id) {
    selectedIds_[ShownType()] = id;
    if (NewMarks* marks = Marks()) marks->Remove(id);
}

void CollectionPanel::TapTile(int id) {
    // The list may already highlight the tapped tile, so the highlight is put back.
    if (IsBusy()) return list_->Select(SelectedId() - 1);
    Select(id);
    // An unowned item is only selected. An owned one is also equipped if a slot is free; NoSlot
    // means that there is nothing to apply.
    const int slot =
        MasteryOf(ShownType(), id).owned ? sets.EquipInFreeSlot(id, kind_->slots) : PresetEditor::NoSlot;
    if (slot != PresetEditor::NoSlot) ApplyEquipped(slot);
    screen_.Refresh();
}

// Equips the selected item in the slot.
void CollectionPanel::TapSlot(int slot) {
    if (IsBusy() || !kind_->fillsTappedSlots || !MasteryOf(ShownType(), SelectedId()).owned) return;
    if (sets.Equip(SelectedId(), slot, kind_->slots)) ApplyEquipped(slot);
    screen_.Refresh();
}

void CollectionPanel::ReleaseSlot(int slot) {
    ButtonSound::Play();
    if (IsBusy() || !sets.Unequip(slot)) return;
    sets.Apply();
    screen_.Refresh();
}

void CollectionPanel::ApplyEquipped(int slot) {
    sets.Apply();
    // The slot is drawn before the flight, so that the new tile is there for it.
    DrawSlots();
    slots_->PlayFlyIn(slot, list_->Cell(SelectedId() - 1));
    screen_.PlayPose();
}

void CollectionPanel::OnEnhance() {
    // The callbacks below hold a copy of `id`, so price and level keep to the item that was
    // selected at the start.
    const int id = SelectedId();
    const Mastery mastery = MasteryOf(ShownType(), id);
    const LevelUp::Result result =
        Enhance(enhance_->object,
                LevelUp::ForCurrency({id, mastery.level, mastery.maxLevel, kind_->levelUpCurrency,
                                      [this, id](int level) { return LevelUpPrice(ShownType(), id, level); },
                                      [this, id](int level) { SetLevel(id, level); }}));
    if (result == LevelUp::Result::Succeeded) Bursts::Play(Bursts::Small, *detail_->picture->object);
}

void CollectionPanel::CelebrateAwakening(const char* messageKey) {
    Toast::OpenByKey(messageKey);
    Sounds::PlayInterface(SoundName::UnlockThing);
    screen_.PlayHop();
    screen_.Refresh();
}

void CollectionPanel::Draw() {
    const Mastery mastery = MasteryOf(ShownType(), SelectedId());
    list_->Redraw();
    DrawDetail(mastery);
    DrawSlots();
    setPicker_->Show(PresetEditor::SetCount, sets.ShownSet());
    // The panel is busy while "enhance" is held, and a held button must not move away.
    if (!IsBusy()) ChooseVisibleButtons(mastery);
    DrawButtons(mastery);
}

void CollectionPanel::DrawTile(GoodsItem& tile, int id) const {
    const Mastery mastery = MasteryOf(ShownType(), id);
    TileMarks marks = MarksOf(mastery);
    marks.checked = sets.SlotOf(id, kind_->slots) != PresetEditor::NoSlot;
    marks.badge = Marks() && Marks()->Has(id);
    tile.SetGoods(ShownType(), id, -1);
    tile.SetMarks(marks);
    // The bonus is added only for show: level 12 with a bonus of 3 reads 15 here, while the detail
    // pane lists the two apart.
    if (mastery.owned) tile.SetLevel(mastery.level + BonusLevels(ShownType()));
}

void CollectionPanel::DrawDetail(const Mastery& mastery) {
    using namespace FormatString;
    detail_->picture->SetGoods(ShownType(), SelectedId(), -1);
    detail_->picture->SetMarks(MarksOf(mastery));
    FillGauge(*detail_->gauge, mastery);
    std::string level = TextLevelPerMax(mastery.level, mastery.maxLevel);
    if (!mastery.owned)
        level += "  ·  " + GetText("all_nothave");
    else if (const int bonus = BonusLevels(ShownType()); bonus > 0)
        level += " " + InGreen("(" + TextPlus(bonus) + ")");
    Describe(SelectedId(), mastery, detail_->Show(GetGoodsName(ShownType(), SelectedId()), std::move(level)));
}

void CollectionPanel::DrawSlots() {
    for (int slot = 0; slot < slots_->Count(); ++slot) {
        const int id = sets.IdAt(slot), type = KindOfSlot(slot).goodsType;
        slots_->SetDimmed(slot, type != ShownType());
        // Ids from 1 to the type's count are items; others, such as 0, mean a free slot.
        const bool isFree = id < 1 || id > Count(type);
        // There must be a release button for each slot, as `at` throws otherwise.
        releaseButtons_.at(size_t(slot))->object->SetActive(!isFree);
        if (isFree) {
            slots_->Clear(slot);
            continue;
        }
        GoodsItem& tile = slots_->ShowTile(slot);
        tile.SetGoods(type, id, -1);
        tile.SetLevel(MasteryOf(type, id).level + BonusLevels(type));
    }
    slots_->Select(sets.SlotOf(SelectedId(), kind_->slots));
}

void CollectionPanel::ChooseVisibleButtons(const Mastery& mastery) {
    const bool complete = mastery.IsComplete();
    // Unless both buttons are wanted, they take turns: at level 49 of 50 only "enhance" is shown,
    // and at 50 of 50 only "awaken", until the item is fully awakened.
    enhance_->object->SetActive(!complete && (ShowsBothButtons() || !mastery.IsAtMaxLevel()));
    awaken_->object->SetActive(!mastery.IsFullyAwakened() && (ShowsBothButtons() || mastery.IsAtMaxLevel()));
    completeText_->SetActive(complete);
}

void CollectionPanel::DrawButtons(const Mastery& mastery) {
    // Without a level to buy there is no price to ask, so LevelUpPrice isn't called and the button
    // gives the reason.
    if (!mastery.owned || mastery.IsAtMaxLevel())
        enhance_->SetPrice(nullptr, "-", GetText(mastery.owned ? "all_max" : "collection_not_owned"));
    else
        enhance_->SetPrice({GoodsType::Currency, kind_->levelUpCurrency,
                            LevelUpPrice(ShownType(), SelectedId(), mastery.level)});
    awaken_->SetPrice();
    awaken_->SetLockReason(AwakeningRefusal(mastery));
}
