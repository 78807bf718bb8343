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
    places_->onTap = [this](int place) { TapPlace(place); };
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
    const BigInt held = DataHandler::GetGoodsCount(GoodsType::Currency, kind.currency);
    const auto places =
        set.subspan(size_t(kind.places.first), size_t(kind.places.last - kind.places.first + 1));
    bool free = false;
    for (const int id : places) {
        const Mastery mastery = id > 0 ? MasteryOf(kind.type, id) : Mastery();
        free |= !mastery.owned;
        if (mastery.owned && !mastery.AtCap() && held >= Price(kind.type, id, mastery.level)) return true;
    }
    for (int id = 1; free && id <= Count(kind.type); ++id)
        if (MasteryOf(kind.type, id).owned && std::ranges::count(places, id) == 0) return true;
    return false;
}

int CollectionPanel::FirstChoice() const {
    if (const int worn = sets.At(kind_->places.first); worn >= 1 && worn <= Count(Type())) return worn;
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

const CollectionPanel::Kind& CollectionPanel::KindAt(int place) const {
    return *std::ranges::find_if(kinds_, [place](const Kind& kind) { return place <= kind.places.last; });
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

// Puts the chosen one into a place, or takes it out. If it can't stand there, the tap chooses what does.
// Ignores a tap on the place that a tap on a tile has just filled: the player wanted to fill it.
void CollectionPanel::TapPlace(int place) {
    if (Busy() || std::exchange(justFilled_, PresetEditor::Nowhere) == place) return;
    const int standing = sets.At(place);
    const bool otherKind = &KindAt(place) != kind_;
    if (otherKind) onOtherKind(int(&KindAt(place) - kinds_.data()));
    if (otherKind || !MasteryOf(Type(), Chosen()).owned) {
        if (standing >= 1 && standing <= Count(Type())) Choose(standing);
        shelf_->Select(Chosen() - 1);
    } else if (sets.Put(Chosen(), place, kind_->places)) {
        Wear(place);
    } else {
        sets.Release(place);
        sets.Apply();
    }
    screen_.Refresh();
}

void CollectionPanel::Wear(int place) {
    sets.Apply();
    DrawPlaces();
    places_->FlyIn(place, shelf_->Cell(Chosen() - 1));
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
    if (!Busy()) ArrangeButtons(mastery);  // nothing moves away under a finger that holds it
    OfferButtons(mastery);
}

// The level is green where the next one can be paid, and what is worn then has a dot. So has what fits into a
// free place.
void CollectionPanel::DrawTile(GoodsItem& tile, int id) const {
    const Mastery mastery = MasteryOf(Type(), id);
    const bool grows =
        mastery.owned && !mastery.AtCap() &&
        DataHandler::GetGoodsCount(GoodsType::Currency, kind_->currency) >= Price(Type(), id, mastery.level);
    TileMarks marks = MarksOf(mastery);
    marks.worn = sets.PlaceOf(id, kind_->places) != PresetEditor::Nowhere;
    const bool fits = sets.PlaceOf(PresetEditor::Empty, kind_->places) != PresetEditor::Nowhere;
    const bool useful = marks.worn ? grows : mastery.owned && fits;
    marks.badge = Marks(Type()).Has(id) || mastery.CanAwaken() || useful;
    tile.SetGoods(Type(), id, -1);
    tile.SetMarks(marks);
    if (!mastery.owned) return;
    const std::string level = FormatString::TextLevel(mastery.level + BonusLevels(Type()));
    tile.SetCount(grows ? InGreen(level) : level);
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

// A free place has a dot if a tap on it fills it: one that is worn would only move there.
void CollectionPanel::DrawPlaces() {
    const bool waits =
        MasteryOf(Type(), Chosen()).owned && sets.PlaceOf(Chosen(), kind_->places) == PresetEditor::Nowhere;
    for (int place = 0; place < places_->Count(); ++place) {
        const int id = sets.At(place), type = KindAt(place).type;
        const bool free = id < 1 || id > Count(type);
        places_->SetPale(place, type != Type());
        const bool next = sets.PlaceOf(PresetEditor::Empty, KindAt(place).places) == place;
        places_->SetBadge(place, next && (&KindAt(place) == kind_ ? waits : HasSpare(KindAt(place))));
        if (free) {
            places_->Empty(place);
            continue;
        }
        GoodsItem& tile = places_->Fill(place);
        tile.SetGoods(type, id, -1);
        tile.SetLevel(MasteryOf(type, id).level + BonusLevels(type));
    }
    places_->Select(sets.PlaceOf(Chosen(), kind_->places));
}

// The main button is the next step; a button to get more stands beside it if that step lacks copies.
void CollectionPanel::ArrangeButtons(const Mastery& mastery) {
    const bool grows = mastery.owned && !mastery.AtCap(), waits = mastery.AtCap() && !mastery.Complete();
    enhance_->object->SetActive(!mastery.AtCap());
    awakenAside_->object->SetActive(grows && !mastery.FullyAwakened());
    awaken_->object->SetActive(waits);
    source_->object->SetActive(!mastery.owned || (waits && !mastery.CanAwaken()));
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
    const bool worn = sets.PlaceOf(Chosen(), kind_->places) != PresetEditor::Nowhere;
    enhance_->SetBadge(worn && enhance_->Possible());
    for (CostButton* button : {awakenAside_, awaken_}) button->Refuse(AwakeningRefusal(mastery));
    awaken_->SetBadge(mastery.CanAwaken());
}
