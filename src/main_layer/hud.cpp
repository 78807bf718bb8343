/*
 * Decides which parts of the main layer are visible. Refresh does this in one place: it shows what
 * layout_ and nextLayout_ have in common and adds conditions from the store. It runs on creation,
 * after each change of a layout, and regularly from LateFrame. The static methods let other code
 * reach the current Hud. Those that need one do nothing if there is none, and AutoNext then
 * returns false.
 */
#include "main_layer/hud.h"

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "main_layer/quit_popup.h"
#include "store/families/events.h"
#include "store/families/player.h"
#include "store/rows.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/router.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(Hud)

namespace {

// The objects of each group and item.
constexpr const char* RightParts[] = {"rightTop", "skillBar", "duelBars", "nightSkills"};
constexpr const char* LeftParts[] = {"leftTop", "leftBottom", "B"};  // "B" has the chat and the supplies.
// The lists must also have the same sequence as the enums, which this can't check: Bind and
// Refresh use the position in the list as the enum's value.
static_assert(std::size(RightParts) == size_t(HudRight::Count) &&
              std::size(LeftParts) == size_t(HudLeft::Count));
// An item can have several objects, such as the two of StageButtons, and each becomes its own
// entry in items_. OpeningGift and SkillLocks aren't listed, because Refresh treats them
// separately.
constexpr std::pair<HudItem, const char*> ItemParts[] = {
    {HudItem::Menu, "hudRight/rightTop/openMenu"},
    {HudItem::Entries, "hudRight/rightTop/entries"},
    {HudItem::Missions, "hudLeft/leftTop/missions"},
    {HudItem::HappyHour, "hudLeft/leftTop/hotTime"},
    {HudItem::Boosts, "hudLeft/leftTop/boosts"},
    {HudItem::Goods, "hudRight/rightTop/amounts"},
    {HudItem::StageButtons, "hudRight/rightTop/battleProgress/repeatStage"},
    {HudItem::StageButtons, "hudRight/rightTop/battleProgress/openStages"},
    {HudItem::BattleProgress, "hudRight/rightTop/battleProgress"},
    {HudItem::StepHealth, "hudRight/rightTop/stepHealth"},
    {HudItem::NightInfo, "hudRight/rightTop/nightInfo"},
    {HudItem::NightInfo, "hudRight/nightRim"},
    {HudItem::LeaveButton, "hudRight/rightTop/leave"},
    {HudItem::AutoNext, "hudRight/rightTop/autoNext"},
};

constexpr double RefreshInterval = 1;  // Real seconds.

}  // namespace

void Hud::Bind(Binder& bind) {
    bind.Part("hudRight", canvases_[0]);
    bind.Part("hudLeft", canvases_[1]);
    for (size_t i = 0; i < rightGroups_.size(); ++i)
        bind.Part(std::string("hudRight/") + RightParts[i], rightGroups_[i]);
    for (size_t i = 0; i < leftGroups_.size(); ++i)
        bind.Part(std::string("hudLeft/") + LeftParts[i], leftGroups_[i]);
    for (const auto& [item, path] : ItemParts) bind.Part(path, items_.emplace_back(item, nullptr).second);
    for (size_t i = 0; i < skillLocks_.size(); ++i)
        bind.Part("hudRight/skillBar/sets/[" + std::to_string(i) + "]/locked", skillLocks_[i]);
    bind.Part("hudRight/rightTop/leave", leaveButton_);
    bind.Part("hudRight/rightTop/autoNext", autoNext_);
    bind.Part("hudRight/rightTop/entries/openOpeningGift", openingGift_);
    bind.Part("hudLeft/leftTop/hotTime/mark", happyHour_);
    bind.Part("hudLeft/leftTop/hotTime/mark/timeLeft", happyHourTime_);
    bind.On("Leave", [](const HandlerValue&) { ConfirmLeave(); });
}

void Hud::Created() {
    Refresh();
}

// Refreshes once a second and when a screen opens or closes. That is simpler than a callback from each place
// that can change what is shown.
void Hud::LateFrame() {
    if (ViewChanges::Count() != viewChanges_ || Time::RealSeconds() > refreshTime_ + RefreshInterval)
        Refresh();
}

void Hud::Refresh() {
    viewChanges_ = ViewChanges::Count();
    // Stored here and not in LateFrame, so a refresh that SetLayout or PrepareLayout causes also
    // restarts the interval.
    refreshTime_ = Time::RealSeconds();
    // Below a full screen only the canvases are off. The parts are still updated, so they are
    // right when the canvases come back.
    for (Canvas* canvas : canvases_) canvas->SetEnabled(!Screens::IsFullScreenOpen());

    // Tells whether both layouts have the value. If Dungeon is prepared during Stage, Menu
    // disappears at once because Dungeon lacks it, LeaveButton waits for SetLayout because Stage
    // lacks it, and BattleProgress stays because both have it.
    const auto shows = [this](auto HudLayout::* group, auto value) {
        return (layout_.*group).Has(value) && (nextLayout_.*group).Has(value);
    };
    for (size_t i = 0; i < rightGroups_.size(); ++i)
        rightGroups_[i]->SetActive(shows(&HudLayout::right, static_cast<HudRight>(i)));
    for (size_t i = 0; i < leftGroups_.size(); ++i)
        leftGroups_[i]->SetActive(shows(&HudLayout::left, static_cast<HudLeft>(i)));
    for (const auto& [item, part] : items_) {
        if (auto* button = part->Get<ScreenButton>())
            button->Show(shows(&HudLayout::items, item));
        else
            part->SetActive(shows(&HudLayout::items, item));
    }
    // The button lies inside the object of HudItem::Entries, so it also disappears when that item
    // is hidden.
    openingGift_->Show(shows(&HudLayout::items, HudItem::OpeningGift) && DataHandler::CanClaimOpeningGift());
    ScreenButton::RefreshAll();

    // Here one layout is enough, unlike above. When Duel is prepared during Stage, the sets are
    // locked before the duel's layout is set.
    const bool locked = layout_.items.Has(HudItem::SkillLocks) || nextLayout_.items.Has(HudItem::SkillLocks);
    // The set in use stays unlocked. With usePreset 2, the locks 0, 1, 3, 4 and 5 are shown.
    for (size_t i = 0; i < skillLocks_.size(); ++i)
        skillLocks_[i]->SetActive(locked && int(i) != DataHandler::PlayData->usePreset);
}

void Hud::SetLayout(const HudLayout& layout) {
    Hud* hud = Current();
    if (!hud) return;
    // Making both layouts equal ends a preparation, because what they have in common is then the
    // whole new layout.
    hud->layout_ = hud->nextLayout_ = layout;
    hud->Refresh();
}

void Hud::PrepareLayout(const HudLayout& next) {
    Hud* hud = Current();
    if (!hud) return;
    // layout_ keeps the old layout, so parts that only the next one has stay hidden for now.
    hud->nextLayout_ = next;
    hud->Refresh();
}

void Hud::SetAutoNext(bool on) {
    if (Hud* hud = Current()) hud->autoNext_->Set(on, false);
}

bool Hud::AutoNext() {
    const Hud* hud = Current();
    return hud && hud->autoNext_->IsOn();
}

void Hud::AllowLeaving(bool allowed) {
    if (Hud* hud = Current()) hud->leaveButton_->SetInteractable(allowed);
}

// Called by the "Leave" handler and by BackKey. It uses only static calls, so it works without a
// current Hud.
void Hud::ConfirmLeave() {
    if (Router::currentBattle() == eBattleType::Stage)
        QuitPopup::Open();
    else
        Router::confirmLeaveBattle();
}

void Hud::ShowHappyHour(const std::string& timeLeft) {
    Hud* hud = Current();
    if (!hud) return;
    // The mark lies inside the object of HudItem::HappyHour, so it is visible only if the layout
    // shows that item too.
    hud->happyHour_->SetActive(!timeLeft.empty());
    hud->happyHourTime_->SetText(timeLeft);
}
