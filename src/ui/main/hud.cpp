/*
 * Decides which parts of the main layer show over the battle. A layout that is set is stored in
 * the current Hud, and Refresh applies it to the groups, items, gift button and skill locks.
 * LateFrame repeats Refresh when the count of view changes has moved or a second has passed, so a
 * state that nobody reports still shows up soon. The functions that look up the current Hud do
 * nothing, or return false, while there is none.
 */
#include "ui/main/hud.h"

#include "data/store/events.h"
#include "data/store/player.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/main/quit_popup.h"
#include "ui/screens/router.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(Hud)

namespace {

// Where the parts lie.
constexpr const char* RightParts[] = {"RT", "skillBar", "duelBars", "nightSkills"};
constexpr const char* LeftParts[] = {"LT", "LB", "B"};
// Refresh casts an index in these arrays to the enum, so the paths must stand in the enum's order.
// This check compares only the counts.
static_assert(std::size(RightParts) == static_cast<size_t>(HudRight::Count) &&
              std::size(LeftParts) == static_cast<size_t>(HudLeft::Count));
// Retry's part lies inside that of StageInfo, so it needs both items in the layout to be seen.
// OpeningGift and SkillLocks have no entry because Refresh handles them apart.
constexpr std::pair<HudItem, const char*> ItemParts[] = {
    {HudItem::Menu, "canvasRight/RT/openMenu"},
    {HudItem::Entries, "canvasRight/RT/entries"},
    {HudItem::HotTime, "canvasLeft/LT/hotTime"},
    {HudItem::Goods, "canvasRight/RT/amounts"},
    {HudItem::Retry, "canvasRight/RT/battleProgress/repeatStage"},
    {HudItem::StageInfo, "canvasRight/RT/battleProgress"},
    {HudItem::StepHp, "canvasRight/RT/stepHealth"},
    {HudItem::NightInfo, "canvasRight/RT/nightInfo"},
    {HudItem::Exit, "canvasRight/RT/leave"},
    {HudItem::AutoNext, "canvasRight/RT/autoNext"},
};

constexpr double RefreshEvery = 1;  // real seconds

}  // namespace

void Hud::Bind(Binder& bind) {
    bind.Part("canvasRight", halves_[0]);
    bind.Part("canvasLeft", halves_[1]);
    for (size_t i = 0; i < right_.size(); ++i)
        bind.Part(std::string("canvasRight/") + RightParts[i], right_[i]);
    for (size_t i = 0; i < left_.size(); ++i) bind.Part(std::string("canvasLeft/") + LeftParts[i], left_[i]);
    for (const auto& [item, path] : ItemParts) bind.Part(path, items_.emplace_back(item, nullptr).second);
    for (size_t i = 0; i < skillLocks_.size(); ++i)
        bind.Part("canvasRight/skillBar/sets/[" + std::to_string(i) + "]/locked", skillLocks_[i]);
    // This path and the next are also in ItemParts: there as objects to show or hide, here as
    // controls to read and set.
    bind.Part("canvasRight/RT/leave", leave_);
    bind.Part("canvasRight/RT/autoNext", autoNext_);
    bind.Part("canvasLeft/LT/openOpeningGift", gift_);
    bind.Part("canvasLeft/LT/hotTime/mark", hotTime_);
    bind.Part("canvasLeft/LT/hotTime/mark/timeLeft", hotTimeLeft_);
    bind.On("Leave", [](const HandlerValue&) { Leave(); });
}

void Hud::Created() {
    Refresh();
}

// What screens have to tell changes seldom, and in many places: looking is simpler than being told.
void Hud::LateFrame() {
    // After a Refresh at 10.0 the next one comes once the time is past 11.0, or earlier if the
    // count differs.
    if (ViewChanges::Count() != views_ || Time::Real() > refreshed_ + RefreshEvery) Refresh();
}

void Hud::Refresh() {
    // Stored before the work starts, so a change counted during the rest of Refresh still differs
    // from views_ and brings another one.
    views_ = ViewChanges::Count();
    refreshed_ = Time::Real();
    // This switches the canvases and not the groups in them, so the layout is kept up to date
    // while the main layer is hidden.
    for (Canvas* half : halves_) half->SetEnabled(!Screens::HideMainLayer());

    for (size_t i = 0; i < right_.size(); ++i)
        right_[i]->SetActive(layout_.right.Has(static_cast<HudRight>(i)));
    for (size_t i = 0; i < left_.size(); ++i) left_[i]->SetActive(layout_.left.Has(static_cast<HudLeft>(i)));
    for (const auto& [item, part] : items_) {
        // A screen button only gets the layout's wish, because it also weighs the state of its own
        // screen. Other parts are switched directly.
        if (auto* button = part->Get<ScreenButton>())
            button->Show(layout_.items.Has(item));
        else
            part->SetActive(layout_.items.Has(item));
    }
    // A taken gift stays hidden even if the layout asks for it.
    const bool giftTaken = DataHandler::events.giftPlay->sid > 0;
    gift_->Show(layout_.items.Has(HudItem::OpeningGift) && !giftTaken);
    ScreenButton::RefreshAll();
    LockSkillSets();
}

// Covers each preset but the one in use, counted from 0. With usePreset = 2, locks 0, 1 and 3 are
// active and 2 is not; without SkillLocks in the layout none is.
void Hud::LockSkillSets() {
    const bool locked = layout_.items.Has(HudItem::SkillLocks);
    for (size_t i = 0; i < skillLocks_.size(); ++i)
        skillLocks_[i]->SetActive(locked && static_cast<int>(i) != DataHandler::PlayData->usePreset);
}

void Hud::SetLayout(const HudLayout& layout) {
    Hud* hud = Current();
    if (!hud) return;
    hud->layout_ = layout;
    hud->Refresh();
}

// Replaces only the items and carries over both group sets of the current layout.
void Hud::SetItems(EnumSet<HudItem> items) {
    if (const Hud* hud = Current()) SetLayout({hud->layout_.right, hud->layout_.left, items});
}

void Hud::SetAutoNext(bool on) {
    if (Hud* hud = Current()) hud->autoNext_->Set(on, false);
}

bool Hud::AutoNext() {
    const Hud* hud = Current();
    return hud && hud->autoNext_->On();
}

void Hud::AllowLeaving(bool allowed) {
    if (Hud* hud = Current()) hud->leave_->SetInteractable(allowed);
}

// If no screen owns the battle, this offers to quit instead. An owner is told to leave only while
// the leave button is enabled.
void Hud::Leave() {
    const Hud* hud = Current();
    if (!hud) return;
    GameScreen* owner = Screens::Owner(Router::battle());
    if (!owner)
        QuitPopup::Open();
    else if (hud->leave_->Interactable())  // the back key doesn't go round a shut button
        owner->LeaveBattle();
}

// An empty text means that there is no hot time and hides the mark.
void Hud::ShowHotTime(const std::string& timeLeft) {
    Hud* hud = Current();
    if (!hud) return;
    hud->hotTime_->SetActive(!timeLeft.empty());
    hud->hotTimeLeft_->SetText(timeLeft);
}
