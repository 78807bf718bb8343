#include "growth/wardrobe/wardrobe_screen.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/tile_grid.h"
#include "growth/wardrobe/look_kind.h"
#include "growth/wardrobe/look_source.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(WardrobeScreen)

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

constexpr int PiecesALine = 2;  // Must match the template "LookSetRow".
constexpr float RowFrame = 28, PieceLine = 114;
constexpr int SecondsAGait = 3;  // The hero alternates between standing and walking.

std::vector<int> PiecesOf(const dCostumeSet& set) {
    std::vector<int> pieces = set.set;
    std::erase_if(pieces, [](int id) { return id < 0; });
    return pieces;
}

}  // namespace

void WardrobeScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/sets", list_);
    bind.Part("sheet/detail", detail_);
    bind.Part("sheet/detail/buttons/apply", apply_);
    bind.Part("sheet/detail/buttons/goButton", go_);
    bind.Part("stage/plate/label", name_);
    OnTap(bind, "ShowTotals", [this] { ShowTotals(); });
    OnTap(bind, "Wear", [this] { Wear(); });
    bind.On("GoToSource", [this](const HandlerValue&) { Router::JumpOrExplain(source_); });
    list_->lengthOf = [this](int row) {
        const int lines = TileGrid::LineCount(int(PiecesOf(SetAt(row)).size()), PiecesALine);
        return RowFrame + PieceLine * float(lines);
    };
}

const dCostumeSet& WardrobeScreen::SetAt(int row) const {
    return kind_->looks.GetSet(sets_.at(size_t(row)));
}

bool WardrobeScreen::TabBadge(int tab) const {
    return LookKinds.at(size_t(tab)).looks.marks.Any();
}

void WardrobeScreen::Opened(const Opening& opening) {
    AddRecord(eCondition::OpenCostume, 1);
    PlanScreen::Opened(opening);
}

void WardrobeScreen::Closed() {
    kind_->looks.marks.Clear();
    CheckAchievement(int(eContent::Etc));
}

void WardrobeScreen::TabEntered() {
    if (IsPresent()) kind_->looks.marks.Clear();  // Clears those of the tab that closes.
    kind_ = &LookKinds.at(size_t(Tab()));
    TryOn(kind_->Worn());
    sets_.clear();
    for (const auto& [id, set] : kind_->looks.sets) sets_.push_back(id);
    list_->Show(int(sets_.size()), [this](Object& row, int n) { DrawRow(row, SetAt(n)); });
    RevealNews();
}

// Scrolls to the first set with something new, or to the worn one.
void WardrobeScreen::RevealNews() {
    const NewMarks& marks = kind_->looks.marks;
    const auto wanted = [&](int id) { return marks.Any() ? marks.Has(id) : id == chosen_; };
    for (int row = 0; row < list_->Count(); ++row)
        if (std::ranges::any_of(SetAt(row).set, wanted)) return list_->Reveal(row);
}

void WardrobeScreen::TryOn(int look) {
    chosen_ = look;
    kind_->looks.marks.Remove(look);
    HeroLooks looks = HeroLooks::OfPlayer();
    looks.*kind_->part = look;
    avatar->Show(looks);
    avatar->SetWalking(false);
    secondsWorn_ = 0;
}

void WardrobeScreen::EverySecond() {
    if (!IsPresent()) return;
    ++secondsWorn_;
    if (secondsWorn_ % SecondsAGait == 0) avatar->SetWalking(secondsWorn_ / SecondsAGait % 2 == 1);
}

void WardrobeScreen::DrawRow(Object& row, const dCostumeSet& set) {
    Looks& looks = kind_->looks;
    PartOf<Label>(row, "nameText").SetText(GetSetName(kind_->type, set.id));
    auto& bonus = PartOf<Label>(row, "bonusText");
    bonus.SetText(TextEffectTitleValuesInLines(set.abilityType, set.abilityValue, eEffectType::None, 0));
    bonus.color = looks.HasSet(set.id) ? Ink::Value : Ink::Faint;

    const std::vector<int> pieces = PiecesOf(set);
    auto& grid = PartOf<TileGrid>(row, "pieces");
    grid.onTap = [this, pieces](int n) {
        const int look = pieces.at(size_t(n));
        if (Busy() || look == chosen_) return;
        TryOn(look);
        Pose();
        Refresh();
    };
    grid.Show(int(pieces.size()), [&](GoodsItem& tile, int n) {
        const int id = pieces[n];
        tile.SetGoods(kind_->type, id, -1);
        tile.SetMarks({.owned = looks.Has(id), .worn = id == kind_->Worn(), .badge = looks.marks.Has(id)});
        PartOf(*tile.object, "select").SetActive(id == chosen_);
    });
}

void WardrobeScreen::Draw() {
    const dCostumeSet& set = kind_->looks.GetSetByItem(chosen_);
    const bool owned = kind_->looks.Has(chosen_);
    list_->Redraw();
    name_->SetText(GetGoodsName(kind_->type, chosen_));
    detail_->picture->SetGoods(kind_->type, chosen_, -1);
    Lines& lines = detail_->Show(name_->Text(), GetSetName(kind_->type, set.id));
    DrawEffects(lines, set);
    source_ = eMoveType::None;
    if (!owned) DrawSources(lines);

    go_->SetActive(source_ != eMoveType::None);
    apply_->object->SetActive(source_ == eMoveType::None);
    apply_->Offer();
    if (!owned)
        apply_->Refuse(GetText("cos_not_owned"));
    else if (chosen_ == kind_->Worn())
        apply_->Refuse(GetText("cos_worn"));
}

void WardrobeScreen::DrawEffects(Lines& lines, const dCostumeSet& set) const {
    const Looks& looks = kind_->looks;
    const dCostume& look = looks.Get(chosen_);
    const auto add = [&lines](eEffectType effect, int value, bool active) {
        if (effect == eEffectType::None)
            lines.Text(GetText("own_effect_none"), Ink::Faint);
        else
            lines.Effect(effect, value, active ? Ink::Value : Ink::Faint);
    };
    lines.Heading("own_effect_title");
    add(look.abilityType1, look.abilityValue1, look.have);
    if (look.abilityType2 != eEffectType::None) add(look.abilityType2, look.abilityValue2, look.have);

    const std::vector<int> pieces = PiecesOf(set);
    const auto owned = std::ranges::count_if(pieces, [&looks](int id) { return looks.Has(id); });
    lines.HeadingText(GetText("all_set_bonus") + " " + TextCountPerBlank(int(owned), int(pieces.size())));
    add(set.abilityType, set.abilityValue, looks.HasSet(set.id));
}

void WardrobeScreen::DrawSources(Lines& lines) {
    const std::vector<LookSource> sources = LookSource::Of(kind_->type, chosen_);
    lines.Heading("profile_get_condition");
    if (sources.empty()) lines.Text(GetText("cos_no_source"), Ink::Faint);
    for (const LookSource& source : sources) {
        if (!source.IsOpen()) {
            lines.Value(source.place, GetText("cos_source_closed"), Ink::Faint);
            continue;
        }
        lines.Value(source.place, source.note);
        if (source_ == eMoveType::None) source_ = source.jump;
    }
}

void WardrobeScreen::ShowTotals() {
    OrderedMap<eEffectType, int64_t> effects;
    for (const eEffectType effect : {eEffectType::AtkBuff, eEffectType::HpBuff})
        effects.Set(effect, StatTotals::Instance.Part(StatSource::Costume, effect));
    OwnedEffectsPopup::Open(GetText("all_effecttotalhave"), effects);
}

Routine WardrobeScreen::Wear() {
    Request request(*this);
    const auto answer = co_await request.Send(kind_->wear, nIdCnt{chosen_});
    if (!answer || !answer->playCostumeInfo) co_return;
    WearCostume(answer->playCostumeInfo->outfitId, answer->playCostumeInfo->weaponId);
    Toast::Say("msg_saved");
    Pose();
    Refresh();
}
