/*
 * Shows the player's icons and titles in tabs, and lets the player claim, wear or take off the
 * selected one. PiecesOfTab turns the stored records into pieces_, which the rows, the detail pane
 * and the main button all read by list index. The button leads to UseSelected, which claims a
 * piece that isn't owned and wears one that is. Both paths wait for the server's answer before
 * they change the store.
 */
#include "liveops/profile/profile_screen.h"

#include <algorithm>

#include "assets/assets.h"
#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/answers/profile.h"
#include "data/records/api.h"
#include "data/records/profile.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "main_layer/player_plate.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/profile.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/quest_row.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(ProfileScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int IconsTab = 0;  // The other tabs are groups of titles, by dTitle::category.
// Sent as the id to take off the worn title, and then stored in place of a title's id.
constexpr int NoTitle = -1;

}  // namespace

bool ProfileScreen::Piece::IsWorn() const {
    return id == (type == GoodsType::Icon ? PlayData->playerIcon : PlayData->playerTitle);
}

// Icons and unknown titles get the plain color. A grade beyond the table uses its last color: with
// 5 colors, grade 7 takes index 4.
Color ProfileScreen::Piece::NameColor() const {
    const dTitle* title = type == GoodsType::Title ? GetPlayerTitle(id) : nullptr;
    const auto& colors = Global::TitleColors;
    return title ? colors[std::min(size_t(title->grade), colors.size() - 1)] : TextColors::Plain;
}

void ProfileScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/icons", icons_);
    bind.Part("sheet/titles", titles_);
    bind.Part("sheet/detail", iconPane_.detail);
    bind.Part("sheet/detail/nameText", iconPane_.name);
    bind.Part("sheet/detail/picture", iconPane_.picture);
    bind.Part("sheet/detail/buttons/mainButton", iconPane_.button);
    bind.Part("sheet/medal", titlePane_.detail);
    bind.Part("sheet/medal/ribbon/label", titlePane_.name);
    bind.Part("sheet/medal/medal", titlePane_.picture);
    bind.Part("sheet/medal/buttons/mainButton", titlePane_.button);
    bind.Part("sheet/strip/label", tabName_);
    bind.Part("sheet/strip/progressText", ownedCount_);
    bind.Part("sheet/strip/bonusText", hint_);
    bind.Part("stage/top/icon", wornIcon_);
    bind.Part("stage/top/nameText", playerName_);
    bind.Part("stage/top/levelText", level_);
    bind.Part("stage/plate/title", wornTitle_);
    BindTap(bind, "ShowTotals", [this] { ShowTotals(); });
    BindTap(bind, "Use", [this] { UseSelected(); });
    // A selection redraws everything through Refresh, which also fills the detail pane for the new
    // piece.
    for (SelectableList* list : {icons_, titles_}) list->onSelect = [this](int) { Refresh(); };
}

void ProfileScreen::UpdateBadges() {
    // The achievements are checked before the badges are updated, so that the badges can include
    // what the check finds.
    CheckAllAchievements();
    UpdateIconBadges();
    UpdateTitleBadges();
}

void ProfileScreen::GameEntered() {
    UpdateBadges();
}

void ProfileScreen::EveryMinute() {
    UpdateBadges();
}

void ProfileScreen::Refresh() {
    // While the screen is closed, the badges are updated by GameEntered and EveryMinute instead.
    if (IsOpen()) UpdateBadges();
    PlanScreen::Refresh();
}

bool ProfileScreen::TabHasBadge(int tab) const {
    // The title badges have no entry for the icons, so tab 1 uses entry 0.
    return tab == IconsTab ? profile.iconBadges > 0 : profile.titleBadges.at(size_t(tab - 1)) > 0;
}

// Selects the icons unless a jump selects another tab.
void ProfileScreen::Opened(const ScreenArguments& arguments) {
    // The arguments are constant, so the jump is changed in a copy.
    ScreenArguments withTab = arguments;
    if (withTab.jump == eMoveType::None) withTab.jump = eMoveType::ProfileIcon;
    PlanScreen::Opened(withTab);
}

// Takes a snapshot of the records: later changes in the store show up only after it is built
// again. A title belongs to the tab whose number equals its category. The order of the pieces is
// also the order of the rows.
std::vector<ProfileScreen::Piece> ProfileScreen::PiecesOfTab() const {
    std::vector<Piece> pieces;
    if (CurrentTab() == IconsTab) {
        for (const auto& [id, icon] : GetPlayerIcons())
            pieces.push_back({GoodsType::Icon, id, icon.have, CanClaim(icon), nAchievement(icon)});
    } else {
        for (const auto& [id, title] : GetPlayerTitles())
            if (int(title.category) == CurrentTab())
                pieces.push_back({GoodsType::Title, id, title.have, CanClaim(title), nAchievement(title)});
    }
    return pieces;
}

SelectableList& ProfileScreen::CurrentList() const {
    return CurrentTab() == IconsTab ? *icons_ : *titles_;
}

void ProfileScreen::TabEntered() {
    AddRecord(CurrentTab() == IconsTab ? eCondition::OpenIcon : eCondition::OpenTitle, 1);
    // Must be filled before the list is shown, because the functions that draw the rows read it by
    // index.
    pieces_ = PiecesOfTab();
    const int count = int(pieces_.size());
    if (CurrentTab() == IconsTab)
        icons_->Show<GoodsItem>(count, [this](GoodsItem& tile, int n) { DrawIcon(tile, n); });
    else
        titles_->Show(count, [this](Object& row, int n) { DrawTitle(row, n); });
    CurrentList().Select(0);
}

void ProfileScreen::Draw() {
    // Built again on each draw, since a claim may have changed what is owned or can be claimed.
    // This has to happen before Redraw, or the rows would show the old state.
    pieces_ = PiecesOfTab();
    CurrentList().Redraw();
    // Pieces that can be claimed but haven't been are not counted as owned.
    const auto owned = std::ranges::count(pieces_, true, &Piece::owned);
    tabName_->SetText(PartOf<Label>(*rail->At(CurrentTab()).object, "label").Text());
    ownedCount_->SetText(FormatString::TextCountPerBlank(int(owned), int(pieces_.size())));
    hint_->SetText(GetText(CurrentTab() == IconsTab ? "profile_icon_info" : "profile_title_info"));
    DrawPlayer();
    // Without a selection there is no valid index, and at() would throw.
    if (CurrentList().Selected() != SelectableList::None)
        DrawDetail(pieces_.at(size_t(CurrentList().Selected())));
}

void ProfileScreen::DrawPlayer() {
    wornIcon_->SetSprite(Assets::GetPlayerIcon(PlayData->playerIcon));
    playerName_->SetText(PlayData->playerName);
    level_->SetText(FormatString::TextLevel(PlayData->playerLv));
    // Only the type and id matter here; NameColor looks up the title itself and falls back to the
    // plain color if there is none.
    const Piece worn{GoodsType::Title, PlayData->playerTitle};
    wornTitle_->SetText(FormatString::GetGoodsName(worn.type, worn.id));
    wornTitle_->color = worn.NameColor();
}

void ProfileScreen::DrawIcon(GoodsItem& tile, int index) const {
    const Piece& piece = pieces_[index];
    tile.SetGoods(piece.type, piece.id, -1);
    // A piece that can be claimed is already drawn like an owned one; the badge and the shine tell
    // them apart.
    tile.SetMarks(
        {.owned = piece.owned || piece.canClaim, .checked = piece.IsWorn(), .badge = piece.canClaim});
    PartOf(*tile.object, "shine").SetActive(piece.canClaim);
}

void ProfileScreen::DrawTitle(Object& row, int index) const {
    const Piece& piece = pieces_[index];
    // Dereferenced without a check, because this function draws only title pieces, whose ids come
    // from the title table.
    const dTitle& title = *GetPlayerTitle(piece.id);
    // A row has three states: owned, claimable and locked. Each part is set in every state, so a
    // redrawn row keeps nothing from the previous one.
    const bool isLocked = !piece.owned && !piece.canClaim;
    row.Get<Image>()->color = isLocked ? TextColors::LockedPicture : TextColors::Plain;
    PartOf<Image>(row, "plate").color = isLocked ? TextColors::LockedPicture : TextColors::Plain;
    auto &name = PartOf<Label>(row, "nameText"), &note = PartOf<Label>(row, "note");
    name.SetText(FormatString::GetGoodsName(piece.type, piece.id));
    name.color = piece.NameColor();
    note.SetText(title.abilityType == eEffectType::None
                     ? std::string()
                     : FormatString::TextEffectTitleValue(title.abilityType, title.abilityValue));
    note.color = isLocked ? TextColors::Faint : TextColors::Note;
    PartOf(row, "worn").SetActive(piece.IsWorn());
    PartOf(row, "lock").SetActive(isLocked);
    PartOf(row, "shine").SetActive(piece.canClaim);
    PartOf(row, "badge").SetActive(piece.canClaim);
}

const ProfileScreen::Pane& ProfileScreen::CurrentPane() const {
    return CurrentTab() == IconsTab ? iconPane_ : titlePane_;
}

void ProfileScreen::DrawDetail(const Piece& piece) {
    // These names are bound by position, so they must follow the order in which Pane declares its
    // fields.
    const auto& [detail, name, picture, button] = CurrentPane();
    const auto quest = QuestRow::Quest::Of(piece.goal, {}, piece.owned);
    // Pieces that new players own have no condition.
    const bool hasCondition = piece.goal.condition != eCondition::None;
    detail->picture->SetGoods(piece.type, piece.id, -1);
    detail->picture->SetMarks({.owned = piece.owned || piece.canClaim, .checked = piece.IsWorn()});
    InfoLines& lines = detail->Show(FormatString::GetGoodsName(piece.type, piece.id));
    name->SetText(FormatString::GetGoodsName(piece.type, piece.id));
    detail->gauge->object->SetActive(hasCondition);
    // Progress may go beyond the goal: 15 of 10 would be a fraction of 1.5, which is limited to 1
    // for the gauge.
    detail->gauge->Set(std::min(quest.reachedFraction, 1.f), quest.progressText, piece.canClaim);
    if (const dTitle* title = piece.type == GoodsType::Title ? GetPlayerTitle(piece.id) : nullptr;
        title && title->abilityType != eEffectType::None)
        lines.AddHeading("own_effect_title").AddEffect(title->abilityType, title->abilityValue);
    if (hasCondition) lines.AddHeading("profile_get_condition").AddText(quest.goal);

    // Only a title can be taken off. A worn icon can only be exchanged for another one.
    const bool canTakeOff = piece.type == GoodsType::Title && piece.IsWorn();
    button->SetVerb(!piece.owned ? "all_gain" : canTakeOff ? "all_unequip" : "all_equip");
    button->SetPrice();
    button->SetBadge(piece.canClaim);
    // A piece that can't be claimed yet keeps the verb for claiming, but the button is locked and
    // gives the goal as the reason.
    if (!piece.owned && !piece.canClaim) button->SetLockReason(quest.goal);
    // Wear relies on this lock, because it treats a worn piece as a title to take off.
    if (piece.owned && piece.IsWorn() && !canTakeOff) button->SetLockReason(GetText("profile_icon_worn"));
}

// Sums up the abilities of all owned titles, from every tab and whether worn or not. Two titles
// that give 5 and 3 of the same effect appear as one entry of 8.
void ProfileScreen::ShowTotals() {
    OrderedMap<eEffectType, int64_t> effects;
    for (const auto& [id, title] : GetPlayerTitles())
        if (title.have && title.abilityType != eEffectType::None)
            effects[title.abilityType] += title.abilityValue;
    OwnedEffectsPopup::Open(GetText("own_effect_title"), effects);
}

void ProfileScreen::UseSelected() {
    const auto selected = size_t(CurrentList().Selected());
    if (selected >= pieces_.size()) return;
    // A copy, because a redraw replaces pieces_ while the request is still running.
    const Piece piece = pieces_[selected];
    if (piece.owned)
        Wear(piece);
    else
        ClaimPiece(piece);
}

void ProfileScreen::ClaimPiece(const Piece& piece) {
    // Runs when the answer has arrived, after the piece has been added to the store.
    const auto celebrate = [this] {
        Sounds::PlayInterface(SoundName::UnlockThing);
        Bursts::Play(Bursts::Small, *CurrentPane().picture);
        return std::vector<nGoods>();  // No goods, so no popup opens.
    };
    // The two requests have different answer types, so each needs its own handler. The handlers
    // capture the id by value, because the reference to the piece is no longer valid when the
    // answer arrives.
    if (piece.type == GoodsType::Icon)
        Claim(*this, Api::ClaimIcon, {.sid = piece.id}, [id = piece.id, celebrate](const nIconGetReturn&) {
            AddPlayerIcon(id);
            return celebrate();
        });
    else
        Claim(*this, Api::ClaimTitle, {.sid = piece.id}, [id = piece.id, celebrate](const nTitleGetReturn&) {
            AddPlayerTitle(id);
            return celebrate();
        });
}

// Takes the piece by value, because a coroutine outlives the call that started it and a reference
// could dangle after co_await.
Routine ProfileScreen::Wear(Piece piece) {
    const bool isIcon = piece.type == GoodsType::Icon;
    // A worn piece is a title here, because the button of a worn icon is locked.
    const int id = piece.IsWorn() ? NoTitle : piece.id;
    Request request(*this);
    const auto answer = co_await request.Send(isIcon ? Api::WearIcon : Api::WearTitle, {.sid = id});
    // Without an answer, the stored icon or title stays as it was.
    if (!answer) co_return;
    if (isIcon)
        EquipPlayerIcon(id);
    else
        EquipPlayerTitle(id);
    // The plate is not part of this screen, so the Refresh below doesn't cover it.
    PlayerPlate::Refresh();
    Toast::OpenByKey(isIcon          ? "profile_icon_equip"
                     : id == NoTitle ? "profile_title_unequip"
                                     : "profile_title_equip");
    // Ends the request before the redraw instead of at the end of the function, so that Refresh
    // doesn't run while it is still open.
    request.Finish();
    Refresh();
}
