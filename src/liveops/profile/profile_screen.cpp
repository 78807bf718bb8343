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
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/quest_row.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ProfileScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int Icons = 0;  // The other tabs are groups of titles, by dTitle::category.
constexpr int NoTitle = -1;

}  // namespace

bool ProfileScreen::Piece::Worn() const {
    return id == (type == GoodsType::Icon ? PlayData->playerIcon : PlayData->playerTitle);
}

Color ProfileScreen::Piece::NameInk() const {
    const dTitle* title = type == GoodsType::Title ? GetPlayerTitle(id) : nullptr;
    return title ? Global::TitleColors.at(size_t(title->grade)) : Ink::Plain;
}

void ProfileScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/icons", icons_);
    bind.Part("sheet/titles", titles_);
    bind.Part("sheet/detail", icon_.detail);
    bind.Part("sheet/detail/nameText", icon_.name);
    bind.Part("sheet/detail/picture", icon_.picture);
    bind.Part("sheet/detail/buttons/mainButton", icon_.button);
    bind.Part("sheet/medal", title_.detail);
    bind.Part("sheet/medal/ribbon/label", title_.name);
    bind.Part("sheet/medal/medal", title_.picture);
    bind.Part("sheet/medal/buttons/mainButton", title_.button);
    bind.Part("sheet/strip/label", group_);
    bind.Part("sheet/strip/progressText", count_);
    bind.Part("sheet/strip/bonusText", hint_);
    bind.Part("stage/top/icon", wornIcon_);
    bind.Part("stage/top/nameText", player_);
    bind.Part("stage/top/levelText", level_);
    bind.Part("stage/plate/title", wornTitle_);
    OnTap(bind, "Rename", [] { Screens::Open("Settings", {.jump = eMoveType::SettingId}); });
    OnTap(bind, "ShowTotals", [this] { ShowTotals(); });
    OnTap(bind, "Use", [this] { Use(); });
    for (Shelf* shelf : {icons_, titles_}) shelf->onSelect = [this](int) { Refresh(); };
}

void ProfileScreen::CountBadges() {
    CountIconBadge();
    CountTitleBadges();
}

void ProfileScreen::Enter() {
    CountBadges();
}

void ProfileScreen::EveryMinute() {
    CountBadges();
}

void ProfileScreen::Refresh() {
    if (IsOpen()) CountBadges();
    PlanScreen::Refresh();
}

bool ProfileScreen::TabBadge(int tab) const {
    return tab == Icons ? profile.iconBadges > 0 : profile.titleBadges.at(size_t(tab - 1)) > 0;
}

void ProfileScreen::Opened(const Opening& opening) {
    CheckAllAchievements();
    PlanScreen::Opened(opening);
}

std::vector<ProfileScreen::Piece> ProfileScreen::PiecesOfTab() const {
    std::vector<Piece> pieces;
    if (Tab() == Icons) {
        for (const auto& [id, icon] : GetPlayerIcons())
            pieces.push_back({GoodsType::Icon, id, icon.have, CanCollect(icon), nAchievement(icon)});
    } else {
        for (const auto& [id, title] : GetPlayerTitles())
            if (int(title.category) == Tab())
                pieces.push_back({GoodsType::Title, id, title.have, CanCollect(title), nAchievement(title)});
    }
    return pieces;
}

Shelf& ProfileScreen::List() const {
    return Tab() == Icons ? *icons_ : *titles_;
}

// Selects the first piece that can be claimed, or the one that the player wears.
void ProfileScreen::TabEntered() {
    AddRecord(Tab() == Icons ? eCondition::OpenIcon : eCondition::OpenTitle, 1);
    pieces_ = PiecesOfTab();
    const int count = int(pieces_.size());
    if (Tab() == Icons)
        icons_->Show<GoodsItem>(count, [this](GoodsItem& tile, int n) { DrawIcon(tile, n); });
    else
        titles_->Show(count, [this](Object& row, int n) { DrawTitle(row, n); });
    auto first = std::ranges::find_if(pieces_, &Piece::waits);
    if (first == pieces_.end()) first = std::ranges::find_if(pieces_, &Piece::Worn);
    List().OpenOn(first == pieces_.end() ? 0 : int(first - pieces_.begin()));
}

void ProfileScreen::Draw() {
    pieces_ = PiecesOfTab();
    List().Redraw();
    const auto owned = std::ranges::count(pieces_, true, &Piece::owned);
    group_->SetText(PartOf<Label>(*rail->At(Tab()).object, "label").Text());
    count_->SetText(FormatString::TextCountPerBlank(int(owned), int(pieces_.size())));
    hint_->SetText(GetText(Tab() == Icons ? "profile_icon_info" : "profile_title_info"));
    DrawPlayer();
    if (List().Selected() != Shelf::None) DrawDetail(pieces_.at(size_t(List().Selected())));
}

void ProfileScreen::DrawPlayer() {
    wornIcon_->SetSprite(Assets::GetPlayerIcon(PlayData->playerIcon));
    player_->SetText(PlayData->playerName);
    level_->SetText(FormatString::TextLevel(PlayData->playerLv));
    const Piece worn{GoodsType::Title, PlayData->playerTitle};
    wornTitle_->SetText(FormatString::GetGoodsName(worn.type, worn.id));
    wornTitle_->color = worn.NameInk();
}

void ProfileScreen::DrawIcon(GoodsItem& tile, int index) const {
    const Piece& piece = pieces_[index];
    tile.SetGoods(piece.type, piece.id, -1);
    tile.SetMarks({.owned = piece.owned || piece.waits, .worn = piece.Worn(), .badge = piece.waits});
    PartOf(*tile.object, "shine").SetActive(piece.waits);
}

void ProfileScreen::DrawTitle(Object& row, int index) const {
    const Piece& piece = pieces_[index];
    const dTitle& title = *GetPlayerTitle(piece.id);
    const bool isLocked = !piece.owned && !piece.waits;
    row.Get<Image>()->color = isLocked ? Ink::Closed : Ink::Plain;
    PartOf<Image>(row, "plate").color = isLocked ? Ink::Closed : Ink::Plain;
    auto &name = PartOf<Label>(row, "nameText"), &note = PartOf<Label>(row, "note");
    name.SetText(FormatString::GetGoodsName(piece.type, piece.id));
    name.color = piece.NameInk();
    note.SetText(title.abilityType == eEffectType::None
                     ? std::string()
                     : FormatString::TextEffectTitleValue(title.abilityType, title.abilityValue));
    note.color = isLocked ? Ink::Faint : Ink::Note;
    PartOf(row, "worn").SetActive(piece.Worn());
    PartOf(row, "lock").SetActive(isLocked);
    PartOf(row, "shine").SetActive(piece.waits);
    PartOf(row, "badge").SetActive(piece.waits);
}

const ProfileScreen::Pane& ProfileScreen::CurrentPane() const {
    return Tab() == Icons ? icon_ : title_;
}

void ProfileScreen::DrawDetail(const Piece& piece) {
    const auto& [detail, name, picture, button] = CurrentPane();
    const auto quest = QuestRow::Quest::Of(piece.goal, {}, piece.owned);
    const bool hasCondition =
        piece.goal.condition != eCondition::None;  // Pieces that new players own have none.
    detail->picture->SetGoods(piece.type, piece.id, -1);
    detail->picture->SetMarks({.owned = piece.owned || piece.waits, .worn = piece.Worn()});
    Lines& lines = detail->Show(FormatString::GetGoodsName(piece.type, piece.id));
    name->SetText(FormatString::GetGoodsName(piece.type, piece.id));
    detail->gauge->object->SetActive(hasCondition);
    // A condition that was met once may be unmet now, such as one for the current day.
    if ((piece.owned || piece.waits) && quest.share < 1)
        detail->gauge->Set(1, GetText("all_complete"), piece.waits);
    else
        detail->gauge->Set(std::min(quest.share, 1.f), quest.count, piece.waits);
    if (const dTitle* title = piece.type == GoodsType::Title ? GetPlayerTitle(piece.id) : nullptr;
        title && title->abilityType != eEffectType::None)
        lines.Heading("own_effect_title").Effect(title->abilityType, title->abilityValue);
    if (hasCondition) lines.Heading("profile_get_condition").Text(quest.goal);

    const bool canTakeOff = piece.type == GoodsType::Title && piece.Worn();
    button->SetVerb(!piece.owned ? "all_gain" : canTakeOff ? "all_unequip" : "cos_apply");
    button->Offer();
    button->SetBadge(piece.waits);
    ShowAsMain(*button->button, !canTakeOff);
    if (!piece.owned && !piece.waits) button->Refuse(quest.goal);
    if (piece.owned && piece.Worn() && !canTakeOff) button->Refuse(GetText("profile_icon_worn"));
}

void ProfileScreen::ShowTotals() {
    OrderedMap<eEffectType, int64_t> effects;
    for (const auto& [id, title] : GetPlayerTitles())
        if (title.have && title.abilityType != eEffectType::None)
            effects[title.abilityType] += title.abilityValue;
    OwnedEffectsPopup::Open(GetText("all_effecttotalhave"), effects);
}

void ProfileScreen::Use() {
    const auto selected = size_t(List().Selected());
    if (selected >= pieces_.size()) return;
    const Piece piece = pieces_[selected];
    if (piece.owned)
        Wear(piece);
    else
        Collect(piece);
}

void ProfileScreen::Collect(const Piece& piece) {
    const auto celebrate = [this] {
        Sounds::PlayInterface(SoundName::UnlockThing);
        Bursts::Play(Bursts::Small, *CurrentPane().picture);
        return std::vector<nGoods>();
    };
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

Routine ProfileScreen::Wear(Piece piece) {
    const bool icon = piece.type == GoodsType::Icon;
    const int id = piece.Worn() ? NoTitle : piece.id;
    Request request(*this);
    const auto answer = co_await request.Send(icon ? Api::WearIcon : Api::WearTitle, {.sid = id});
    if (!answer) co_return;
    if (icon)
        EquipPlayerIcon(id);
    else
        EquipPlayerTitle(id);
    PlayerPlate::Refresh();
    Toast::Say(icon ? "profile_icon_equip" : id == NoTitle ? "profile_title_unequip" : "profile_title_equip");
    request.Finish();
    Refresh();
}
