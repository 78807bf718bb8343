/*
 * Lets the player try on skins and wear the ones he owns. TabEntered points kind_ to the entry for
 * outfits or weapon skins, and the rest of the screen works through it without asking which kind
 * it is. Tapping a tile calls TryOn, which changes the selection and the avatar but nothing that
 * the player wears; Refresh then updates the list, the details and the button. Wear sends the
 * selection and takes over what the answer says is worn.
 */
#include "growth/wardrobe/wardrobe_screen.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/kit/tile_grid.h"
#include "growth/wardrobe/skin_kind.h"
#include "session/net/request.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(WardrobeScreen)

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

constexpr int SkinsPerLine = 2;  // Must match the template "LookSetRow".
constexpr float RowPadding = 28, SkinLineHeight = 114;
constexpr int SecondsPerGait = 3;  // The hero alternates between standing and walking.

// Drops negative entries, so {4, 7, -1} becomes {4, 7}. Row height, tiles, taps and the owned
// count all use this list, which keeps their numbers and indices in step.
std::vector<int> SkinIdsIn(const dCostumeSet& set) {
    std::vector<int> ids = set.set;
    std::erase_if(ids, [](int id) { return id < 0; });
    return ids;
}

}  // namespace

void WardrobeScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/sets", list_);
    bind.Part("sheet/detail", detail_);
    bind.Part("sheet/detail/buttons/apply", wearButton_);
    bind.Part("stage/plate/label", name_);
    BindTap(bind, "ShowTotals", [this] { ShowTotals(); });
    BindTap(bind, "Wear", [this] { Wear(); });
    // The height must match what DrawRow puts into the row. Three lines of skins take 28 + 3 * 114
    // = 370.
    list_->getLength = [this](int row) {
        const int lines = TileGrid::LineCount(int(SkinIdsIn(SetAt(row)).size()), SkinsPerLine);
        return RowPadding + SkinLineHeight * float(lines);
    };
}

// Valid after TabEntered has set kind_ and filled setIds_; a row outside the list throws.
const dCostumeSet& WardrobeScreen::SetAt(int row) const {
    return kind_->skins.GetSet(setIds_.at(size_t(row)));
}

// Looks the tab up directly instead of using kind_, which stands for the current tab and can still
// be null here.
bool WardrobeScreen::TabHasBadge(int tab) const {
    return SkinKinds.at(size_t(tab)).skins.marks.HasAny();
}

void WardrobeScreen::Opened(const ScreenArguments& arguments) {
    AddRecord(eCondition::OpenCostume, 1);
    PlanScreen::Opened(arguments);
}

void WardrobeScreen::Closed() {
    CheckAchievement(int(eContent::Etc));
}

void WardrobeScreen::TabEntered() {
    // Comes first, because TryOn and the rows below read kind_.
    kind_ = &SkinKinds.at(size_t(CurrentTab()));
    TryOn(kind_->WornId());
    setIds_.clear();
    // Rows are numbered, but sets are found by id, so this list translates a row number into an
    // id.
    for (const auto& [id, set] : kind_->skins.sets) setIds_.push_back(id);
    list_->Show(int(setIds_.size()), [this](Object& row, int n) { DrawRow(row, SetAt(n)); });
}

// Shows the skin without wearing it: the change is made to a copy of the player's looks, in which
// the other part stays as worn. Trying a skin on also removes its mark. The hero stands still at
// first and the count of seconds starts over.
void WardrobeScreen::TryOn(int skin) {
    selectedSkin_ = skin;
    kind_->skins.marks.Remove(skin);
    HeroLooks looks = HeroLooks::OfPlayer();
    looks.*kind_->lookPart = skin;
    avatar->Show(looks);
    avatar->SetWalking(false);
    secondsSinceTryOn_ = 0;
}

void WardrobeScreen::EverySecond() {
    if (!IsPresent()) return;
    ++secondsSinceTryOn_;
    // At 3 seconds the quotient is 1 and he walks, at 6 it is 2 and he stands, at 9 he walks
    // again.
    if (secondsSinceTryOn_ % SecondsPerGait == 0)
        avatar->SetWalking(secondsSinceTryOn_ / SecondsPerGait % 2 == 1);
}

void WardrobeScreen::DrawRow(Object& row, const dCostumeSet& set) {
    SkinCollection& skins = kind_->skins;
    PartOf<Label>(row, "nameText").SetText(GetSetName(kind_->type, set.id));
    auto& bonus = PartOf<Label>(row, "bonusText");
    bonus.SetText(TextEffectTitleValuesInLines(set.abilityType, set.abilityValue, eEffectType::None, 0));
    bonus.color = skins.HasSet(set.id) ? TextColors::Value : TextColors::Faint;

    const std::vector<int> ids = SkinIdsIn(set);
    auto& grid = PartOf<TileGrid>(row, "pieces");
    // The tap comes after DrawRow has returned, so the handler keeps its own copy of the ids. It
    // is set anew on each draw, as a row can be reused for another set.
    grid.onTap = [this, ids](int n) {
        const int skin = ids.at(size_t(n));
        // Without the second check, a tap on the selected skin would restart the pose and redraw
        // for nothing.
        if (IsBusy() || skin == selectedSkin_) return;
        TryOn(skin);
        PlayPose();
        Refresh();
    };
    grid.Show(int(ids.size()), [&](GoodsItem& tile, int n) {
        const int id = ids[n];
        tile.SetGoods(kind_->type, id, -1);
        tile.SetMarks(
            {.owned = skins.Has(id), .checked = id == kind_->WornId(), .badge = skins.marks.Has(id)});
        PartOf(*tile.object, "select").SetActive(id == selectedSkin_);
    });
}

void WardrobeScreen::Draw() {
    const dCostumeSet& set = kind_->skins.GetSetOfSkin(selectedSkin_);
    list_->Redraw();
    name_->SetText(GetGoodsName(kind_->type, selectedSkin_));
    detail_->picture->SetGoods(kind_->type, selectedSkin_, -1);
    DrawEffects(detail_->Show(name_->Text(), GetSetName(kind_->type, set.id)), set);
    wearButton_->SetPrice();
    // A skin that isn't owned can be selected too, so this is checked first. The worn skin is
    // locked because wearing it again would change nothing.
    if (!kind_->skins.Has(selectedSkin_))
        wearButton_->SetLockReason(GetText("cos_not_owned"));
    else if (selectedSkin_ == kind_->WornId())
        wearButton_->SetLockReason(GetText("cos_worn"));
}

// Lists the skin's own effects, then the bonus of its set. Effects that don't count yet are faint:
// the skin's until it is owned, the bonus until HasSet reports the set.
void WardrobeScreen::DrawEffects(InfoLines& lines, const dCostumeSet& set) const {
    const SkinCollection& skins = kind_->skins;
    const dCostume& skin = skins.Get(selectedSkin_);
    const auto add = [&lines](eEffectType effect, int value, bool active) {
        if (effect == eEffectType::None)
            lines.AddText(GetText("own_effect_none"), TextColors::Faint);
        else
            lines.AddEffect(effect, value, active ? TextColors::Value : TextColors::Faint);
    };
    lines.AddHeading("own_effect_title");
    add(skin.abilityType1, skin.abilityValue1, skin.have);
    // The first effect gets a line even if it is None, which then reads as "no effect"; a second
    // None is left out.
    if (skin.abilityType2 != eEffectType::None) add(skin.abilityType2, skin.abilityValue2, skin.have);

    const std::vector<int> ids = SkinIdsIn(set);
    // With two of three skins owned, the heading counts 2 of 3.
    const auto owned = std::ranges::count_if(ids, [&skins](int id) { return skins.Has(id); });
    lines.AddHeadingText(GetText("all_set_bonus") + " " + TextCountPerBlank(int(owned), int(ids.size())));
    add(set.abilityType, set.abilityValue, skins.HasSet(set.id));
}

// Doesn't depend on kind_, so both tabs open the same totals.
void WardrobeScreen::ShowTotals() {
    OrderedMap<eEffectType, int64_t> effects;
    for (const eEffectType effect : {eEffectType::AtkBuff, eEffectType::HpBuff})
        effects.Set(effect, StatTotals::Instance.Value(StatSource::Costume, effect));
    OwnedEffectsPopup::Open(GetText("all_effecttotalhave"), effects);
}

// The endpoint and the skin are read before the wait. A failed request, or an answer without
// costume info, leaves what is worn as it was.
Routine WardrobeScreen::Wear() {
    Request request(*this);
    const auto answer = co_await request.Send(kind_->wear, nIdCnt{selectedSkin_});
    if (!answer || !answer->playCostumeInfo) co_return;
    // The answer names both parts, so both are taken over, whichever tab sent the request. This
    // precedes Refresh so that the marks and the button show the new state.
    WearSkins(answer->playCostumeInfo->outfitId, answer->playCostumeInfo->weaponId);
    Toast::OpenByKey("msg_saved");
    PlayPose();
    Refresh();
}
