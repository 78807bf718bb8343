#include "growth/kit/collection_panel.h"

#include <algorithm>
#include <utility>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/places.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"
#include "ui/screens/router.h"

using LocalizationText::GetText;

namespace {

std::string InGreen(const std::string& text) {
    return "<color=" + FormatString::TextColorCode(Ink::Better) + ">" + text + "</color>";
}

void ShowCopies(Gauge& gauge, const Mastery& mastery) {
    if (!mastery.FullyAwakened()) return gauge.SetCount(mastery.copies, mastery.copiesNeeded);
    if (mastery.Complete()) return gauge.SetMax();
    gauge.SetCount(mastery.level, mastery.cap);
}

TileMarks MarksOf(const Mastery& mastery) {
    return {.owned = mastery.owned, .awakening = mastery.owned ? mastery.awakening : 0};
}

std::string AwakeningRefusal(const Mastery& mastery) {
    if (!mastery.AtCap()) return Text::Format(GetText("bag_awaken_level"), mastery.cap);
    if (mastery.CanAwaken()) return {};
    return Text::Format(GetText("collection_copies_needed"), mastery.copiesNeeded);
}

}  // namespace

void CollectionPanel::Bind(Binder& bind) {
    bind.Part("sheet/collection/shelf", shelf_);
    bind.Part("sheet/collection/detail", detail_);
    bind.Part("sheet/collection/detail/buttons/source", source_);
    bind.Part("sheet/collection/detail/buttons/awakenAside", awakenAside_);
    bind.Part("sheet/collection/detail/buttons/enhance", enhance_);
    bind.Part("sheet/collection/detail/buttons/awaken", awaken_);
    bind.Part("sheet/collection/detail/complete", complete_);
    bind.Part("stage/team/sets", picker_);
    bind.Part("stage/team/places", places_);
    bind.On("Enhance", this, &CollectionPanel::Step);
    OnTap(bind, "Awaken", [this] { Awaken(Chosen()); });
    OnTap(bind, "FindMore", [this] { Router::JumpOrExplain(kind_->source); });

    shelf_->onSelect = [this](int n) { TapTile(n + 1); };
    places_->onTap = [this](int slot) { TapPlace(slot); };
    picker_->mayPick = [this](int) { return !Busy(); };
    picker_->onPick = [this](int set) {
        sets.Show(set);
        justFilled_ = PresetEditor::Nowhere;
        screen_.Refresh();
    };
}

void CollectionPanel::Enter(eMoveType) {
    DataHandler::AddRecord(kind_->visit, 1);
    const auto last = chosen_.find(Type());
    const bool stays = last != chosen_.end() && MasteryOf(Type(), last->second).owned;
    Choose(stays ? last->second : FirstChoice());
    shelf_->Show<GaugeTile>(Count(Type()), [this](GaugeTile& tile, int n) {
        DrawTile(tile, n + 1);
        DrawExtras(tile, n + 1);
        ShowCopies(*tile.gauge, MasteryOf(Type(), n + 1));
    });
    shelf_->Select(Chosen() - 1);
    justFilled_ = PresetEditor::Nowhere;
}

void CollectionPanel::Leave() {
    Marks(Type()).Clear();
}

bool CollectionPanel::HasNews(const Kind& kind) const {
    for (int id = 1; id <= Count(kind.type); ++id)
        if (MasteryOf(kind.type, id).CanAwaken()) return true;
    return Marks(kind.type).Any();
}

bool CollectionPanel::CanImprove(const Kind& kind, std::span<const int> set) const {
    const BigInt balance = DataHandler::GetGoodsCount(GoodsType::Currency, kind.currency);
    const auto slots =
        set.subspan(size_t(kind.places.first), size_t(kind.places.last - kind.places.first + 1));
    bool hasFreeSlot = false;
    for (const int id : slots) {
        const Mastery mastery = id > 0 ? MasteryOf(kind.type, id) : Mastery();
        hasFreeSlot |= !mastery.owned;
        if (mastery.owned && !mastery.AtCap() && balance >= Price(kind.type, id, mastery.level)) return true;
    }
    for (int id = 1; hasFreeSlot && id <= Count(kind.type); ++id)
        if (MasteryOf(kind.type, id).owned && std::ranges::count(slots, id) == 0) return true;
    return false;
}

int CollectionPanel::FirstChoice() const {
    if (const int equipped = sets.At(kind_->places.first); equipped >= 1 && equipped <= Count(Type()))
        return equipped;
    for (int id = 1; id <= Count(Type()); ++id)
        if (MasteryOf(Type(), id).owned) return id;
    return 1;
}

bool CollectionPanel::HasSpare(const Kind& kind) const {
    for (int id = 1; id <= Count(kind.type); ++id)
        if (MasteryOf(kind.type, id).owned && sets.PlaceOf(id, kind.places) == PresetEditor::Nowhere)
            return true;
    return false;
}

const CollectionPanel::Kind& CollectionPanel::KindAt(int slot) const {
    return *std::ranges::find_if(kinds_, [slot](const Kind& kind) { return slot <= kind.places.last; });
}

void CollectionPanel::Choose(int id) {
    chosen_[Type()] = id;
    Marks(Type()).Remove(id);
}

void CollectionPanel::TapTile(int id) {
    if (Busy()) return shelf_->Select(Chosen() - 1);
    Choose(id);
    justFilled_ = MasteryOf(Type(), id).owned ? sets.Offer(id, kind_->places) : PresetEditor::Nowhere;
    if (justFilled_ != PresetEditor::Nowhere) Wear(justFilled_);
    screen_.Refresh();
}

// Equips the selected item in the slot, or unequips it. If it doesn't fit there, selects the slot's item.
// Ignores a tap on the slot that a tap on a tile has just filled: the player wanted to fill it.
void CollectionPanel::TapPlace(int slot) {
    if (Busy()) return;
    const bool wasJustFilled = justFilled_ == slot;
    justFilled_ = PresetEditor::Nowhere;
    if (wasJustFilled) return;
    const int equipped = sets.At(slot);
    const bool otherKind = &KindAt(slot) != kind_;
    if (otherKind) onOtherKind(int(&KindAt(slot) - kinds_.data()));
    if (otherKind || !MasteryOf(Type(), Chosen()).owned) {
        if (equipped >= 1 && equipped <= Count(Type())) Choose(equipped);
        shelf_->Select(Chosen() - 1);
    } else if (sets.Put(Chosen(), slot, kind_->places)) {
        Wear(slot);
    } else {
        sets.Release(slot);
        sets.Apply();
    }
    screen_.Refresh();
}

void CollectionPanel::Wear(int slot) {
    sets.Apply();
    DrawPlaces();
    places_->FlyIn(slot, shelf_->Cell(Chosen() - 1));
    screen_.Pose();
}

void CollectionPanel::Step() {
    const int id = Chosen();
    const Mastery mastery = MasteryOf(Type(), id);
    Enhance(enhance_->object, LevelUp::Bought({id, mastery.level, mastery.cap, kind_->currency,
                                               [this, id](int level) { return Price(Type(), id, level); },
                                               [this, id](int level) { SetLevel(id, level); }}));
}

void CollectionPanel::Celebrate(const char* messageKey) {
    Toast::Say(messageKey);
    Sounds::PlayInterface(SoundName::UnlockThing);
    screen_.Cheer();
    screen_.Refresh();
}

void CollectionPanel::Draw() {
    const Mastery mastery = MasteryOf(Type(), Chosen());
    shelf_->Redraw();
    DrawDetail(mastery);
    DrawPlaces();
    picker_->Show(PresetEditor::Sets, sets.Shown());
    if (!Busy()) ArrangeButtons(mastery);  // A button that is held must not move away.
    OfferButtons(mastery);
}

// The level is green if the next one can be paid. A red dot marks an equipped item with a green level, and an
// item that fits into a free slot.
void CollectionPanel::DrawTile(GoodsItem& tile, int id) const {
    const Mastery mastery = MasteryOf(Type(), id);
    const bool canLevelUp =
        mastery.owned && !mastery.AtCap() &&
        DataHandler::GetGoodsCount(GoodsType::Currency, kind_->currency) >= Price(Type(), id, mastery.level);
    TileMarks marks = MarksOf(mastery);
    marks.worn = sets.PlaceOf(id, kind_->places) != PresetEditor::Nowhere;
    const bool hasFreeSlot = sets.PlaceOf(PresetEditor::Empty, kind_->places) != PresetEditor::Nowhere;
    const bool useful = marks.worn ? canLevelUp : mastery.owned && hasFreeSlot;
    marks.badge = Marks(Type()).Has(id) || mastery.CanAwaken() || useful;
    tile.SetGoods(Type(), id, -1);
    tile.SetMarks(marks);
    if (!mastery.owned) return;
    const std::string level = FormatString::TextLevel(mastery.level + BonusLevels(Type()));
    tile.SetCount(canLevelUp ? InGreen(level) : level);
}

void CollectionPanel::DrawDetail(const Mastery& mastery) {
    using namespace FormatString;
    detail_->picture->SetGoods(Type(), Chosen(), -1);
    detail_->picture->SetMarks(MarksOf(mastery));
    ShowCopies(*detail_->gauge, mastery);
    std::string level = TextLevelPerMax(mastery.level, mastery.cap);
    if (!mastery.owned)
        level += "  ·  " + GetText("all_nothave");
    else if (const int bonus = BonusLevels(Type()); bonus > 0)
        level += " " + InGreen("(" + TextPlus(bonus) + ")");
    Describe(Chosen(), mastery, detail_->Show(GetGoodsName(Type(), Chosen()), std::move(level)));
}

// A free slot has a red dot if a tap on it equips something. An item that is already equipped would only move
// there.
void CollectionPanel::DrawPlaces() {
    const bool canEquipSelected =
        MasteryOf(Type(), Chosen()).owned && sets.PlaceOf(Chosen(), kind_->places) == PresetEditor::Nowhere;
    for (int slot = 0; slot < places_->Count(); ++slot) {
        const int id = sets.At(slot), type = KindAt(slot).type;
        const bool isFree = id < 1 || id > Count(type);
        places_->SetPale(slot, type != Type());
        const bool isNextFree = sets.PlaceOf(PresetEditor::Empty, KindAt(slot).places) == slot;
        places_->SetBadge(slot,
                          isNextFree && (&KindAt(slot) == kind_ ? canEquipSelected : HasSpare(KindAt(slot))));
        if (isFree) {
            places_->Empty(slot);
            continue;
        }
        GoodsItem& tile = places_->Fill(slot);
        tile.SetGoods(type, id, -1);
        tile.SetLevel(MasteryOf(type, id).level + BonusLevels(type));
    }
    places_->Select(sets.PlaceOf(Chosen(), kind_->places));
}

// The main button offers the next step. If copies are missing for it, a second button leads to more of them.
void CollectionPanel::ArrangeButtons(const Mastery& mastery) {
    const bool levelsUp = mastery.owned && !mastery.AtCap();
    const bool awakensNext = mastery.AtCap() && !mastery.Complete();
    enhance_->object->SetActive(!mastery.AtCap());
    awakenAside_->object->SetActive(levelsUp && !mastery.FullyAwakened());
    awaken_->object->SetActive(awakensNext);
    source_->object->SetActive(!mastery.owned || (awakensNext && !mastery.CanAwaken()));
    complete_->SetActive(mastery.Complete());
}

void CollectionPanel::OfferButtons(const Mastery& mastery) {
    for (CostButton* button : {source_, awakenAside_, enhance_, awaken_}) button->Offer();
    if (!mastery.owned)
        enhance_->Refuse(GetText("collection_not_owned"));
    else if (mastery.AtCap())
        enhance_->Refuse(GetText("all_max"));
    else
        enhance_->Offer({GoodsType::Currency, kind_->currency, Price(Type(), Chosen(), mastery.level)});
    const bool equipped = sets.PlaceOf(Chosen(), kind_->places) != PresetEditor::Nowhere;
    enhance_->SetBadge(equipped && enhance_->Possible());
    for (CostButton* button : {awakenAside_, awaken_}) button->Refuse(AwakeningRefusal(mastery));
    awaken_->SetBadge(mastery.CanAwaken());
}
