#include "ui/main/hud.h"

#include <algorithm>
#include <string>

#include "assets/sounds.h"
#include "data/store/events.h"
#include "data/store/player.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(Hud)

namespace {

// Where the parts lie. The reward event's button stands in two lists and has a will of its own.
constexpr const char* rightParts[] = {"RT", "RB", "groupBossDg", "groupPvp", nullptr, "groupHordeNight"};
constexpr const char* leftParts[] = {"LT", "LB", "B"};
static_assert(std::size(rightParts) == static_cast<size_t>(HudRight::Count) &&
              std::size(leftParts) == static_cast<size_t>(HudLeft::Count));
constexpr struct {
    HudItem item;
    const char* path;
} itemParts[] = {
    {HudItem::Menu, "canvasRight/RT/btnMenu"},
    {HudItem::Entries, "canvasRight/RT/entries"},
    {HudItem::HotTime, "canvasLeft/LT/HotTime"},
    {HudItem::Goods, "canvasRight/RT/goodsdia"},
    {HudItem::Goods, "canvasRight/RT/goodsgold"},
    {HudItem::Retry, "canvasRight/RT/stageinfo/btnRetry"},
    {HudItem::StageInfo, "canvasRight/RT/stageinfo"},
    {HudItem::StepHp, "canvasRight/RT/stephpinfo"},
    {HudItem::NightInfo, "canvasRight/RT/hordeNightInfo"},
    {HudItem::Exit, "canvasRight/RT/btnExitBattle"},
    {HudItem::AutoNext, "canvasRight/RT/CheckBox"},
};

constexpr double RefreshEvery = 1;  // real seconds

}  // namespace

void Hud::Bind(Binder& bind) {
    bind.Part("canvasRight", canvasRight);
    bind.Part("canvasLeft", canvasLeft);
    for (size_t i = 0; i < right_.size(); ++i)
        if (rightParts[i]) bind.Part(std::string("canvasRight/") + rightParts[i], right_[i]);
    for (size_t i = 0; i < left_.size(); ++i) bind.Part(std::string("canvasLeft/") + leftParts[i], left_[i]);
    for (auto& part : itemParts) bind.Part(part.path, items_[static_cast<size_t>(part.item)].emplace_back());
    for (size_t i = 0; i < skillPreset.size(); ++i) {
        std::string tab = i ? "tabSkill (" + std::to_string(i) + ")" : "tabSkill";
        bind.Part("canvasRight/RB/" + tab + "/tabSkillDisable", skillPreset[i]);
    }
    bind.Part("canvasRight/RT/CheckBox/txtCheckBox/CheckBoxToggle", toggleDungeonAuto);
    bind.Part("canvasLeft/LT/btnOpenRewardEvent", btnRewardEvent);
    bind.Part("canvasLeft/LT/HotTime/HotTimeActive", hotTimeActive);
    bind.Part("canvasLeft/LT/HotTime/txtTimer", txtTimer);
}

void Hud::Created() {
    SetRight(HudLayouts::Lobby.right);
    SetLeft(HudLayouts::Lobby.left);
    SetItems(HudLayouts::Lobby.items, false);
    HotTime(false);
    RefreshButtons();
}

// What other screens have to tell changes seldom, and in many places: looking is simpler than being told.
void Hud::LateFrame() {
    if (ViewChanges::Count() != views_ || Time::Real() > refreshed_ + RefreshEvery) RefreshButtons();
}

void Hud::RefreshButtons() {
    views_ = ViewChanges::Count();
    refreshed_ = Time::Real();
    const bool shown = !Screens::HideMainLayer();
    canvasRight->SetEnabled(shown);
    canvasLeft->SetEnabled(shown);
    ScreenButton::RefreshAll();
    ShowSkills();
}

void Hud::SetRight(EnumSet<HudRight> shown) {
    for (size_t i = 0; i < right_.size(); ++i)
        if (right_[i]) right_[i]->SetActive(shown.Has(static_cast<HudRight>(i)));
    skillsWanted_ = shown.Has(HudRight::Bottom);
    ShowSkills();
    ShowRewardEvent(shown.Has(HudRight::RewardEvent));
}

// Without their screen the skills, their sets and the automatic mode do nothing.
void Hud::ShowSkills() {
    right_[static_cast<size_t>(HudRight::Bottom)]->SetActive(skillsWanted_ && Screens::Find("Skills"));
}

void Hud::SetLeft(EnumSet<HudLeft> shown) {
    for (size_t i = 0; i < left_.size(); ++i) left_[i]->SetActive(shown.Has(static_cast<HudLeft>(i)));
}

void Hud::SetItems(EnumSet<HudItem> shown, bool autoOn) {
    for (size_t i = 0; i < items_.size(); ++i)
        for (Object* part : items_[i]) {
            bool on = shown.Has(static_cast<HudItem>(i));
            if (auto* button = part->Get<ScreenButton>())
                button->Show(on);
            else
                part->SetActive(on);
        }
    ShowRewardEvent(shown.Has(HudItem::RewardEvent));
    if (shown.Has(HudItem::AutoNext)) toggleDungeonAuto->Set(autoOn, false);
    for (size_t i = 0; i < skillPreset.size(); ++i)
        if (static_cast<int>(i) != DataHandler::PlayData->usePreset)
            skillPreset[i]->SetActive(shown.Has(HudItem::SkillLocks));
}

// Taken once, its gift is gone for good.
void Hud::ShowRewardEvent(bool shown) {
    btnRewardEvent->Show(shown && DataHandler::events.giftPlay->sid <= 0);
}

void Hud::CloseRewardEvent() {
    btnRewardEvent->Show(false);
}

void Hud::HotTime(bool on) {
    hotTimeActive->SetActive(on);
    txtTimer->object->SetActive(on);
}

void Hud::HotTimer(std::string timer) {
    txtTimer->SetText(std::move(timer));
}
