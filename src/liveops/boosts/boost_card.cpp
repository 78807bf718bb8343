/*
 * Draws one boost's card from the store. Show picks the texts and pictures by the boost's index,
 * and ShowLevel and ShowTime fill in the progress and the time. The card keeps no copy of the
 * boost's state, so its owner must call Show again after a change. The two buttons play a sound
 * and then pass the tap to the owner's callbacks.
 */
#include "liveops/boosts/boost_card.h"

#include <fmt/format.h>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/boost_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/boosts/boost_look.h"
#include "store/families/boosts.h"
#include "store/families/player.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(BoostCard)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr const char* InactiveBackground = "ui/cardBlack";

}  // namespace

void BoostCard::Bind(Binder& bind) {
    bind.Part("ground", background_);
    bind.Part("ground/rays", rays_);
    bind.Part("ground/picture", picture_);
    bind.Part("nameText", name_);
    bind.Part("levelText", level_);
    bind.Part("foot/effectText", effect_);
    bind.Part("foot/valueText", value_);
    bind.Part("foot/gauge", gauge_);
    bind.Part("foot/raise", levelUp_);
    bind.Part("foot/watch", watchAd_);
    bind.Part("foot/left", timeDisplay_);
    bind.Part("foot/left/clock", clock_);
    bind.Part("foot/left/time", remainingTime_);
    bind.Part("foot/left/forever", forever_);
    // Takes the callback by reference at the tap, so the owner may set or replace it after Bind.
    const auto call = [](const std::function<void()>& callback) {
        ButtonSound::Play();
        callback();
    };
    bind.On("Raise", [this, call](const HandlerValue&) { call(onLevelUp); });
    bind.On("Watch", [this, call](const HandlerValue&) { call(onWatchAd); });
}

void BoostCard::Show(int boost) {
    const BoostLook& look = BoostLooks.at(size_t(boost));
    // Once advertisements are removed, a boost looks active whatever its timer says.
    const bool isActive = IsBoostRunning(boost) || PlayData->adRemove;
    name_->SetKey(look.title);
    effect_->SetKey(look.effect);
    background_->SetSprite(isActive ? look.background : InactiveBackground);
    picture_->SetSprite(look.picture);
    picture_->color = isActive ? TextColors::Plain : Color::Hex(0xa4a0bc);
    rays_->SetActive(isActive);
    ShowLevel(boost);
    ShowTime(boost);
}

void BoostCard::ShowLevel(int boost) {
    const BoostRules::Boost& rules = BoostRules::Boosts.at(size_t(boost));
    const cAdBuffLevel& state = *boosts.state;
    // The rules hold pointers to members, which pick this boost's level and experience out of the
    // state that the boosts share.
    const int level = state.*rules.level, experience = state.*rules.experience;
    // `next` is null at the highest level, and the code below tests it before each use.
    const dAdBuff &current = GetBoostLevel(level), *next = BoostRules::NextLevel(boosts.levels, level);
    constexpr int decimals = 0;
    level_->SetText(FormatString::TextLevel(level));
    value_->SetText("+" + FormatString::TextPercent(current.*rules.value, decimals));
    // Experience is a running total, so the level's own threshold is subtracted on both sides.
    // With thresholds of 100 and 250 and an experience of 160, the gauge shows 60 of 150.
    if (next)
        gauge_->SetCount(experience - current.exp, next->exp - current.exp);
    else
        gauge_->SetMax();
    const bool canLevelUp = CanLevelUpBoost(boost);
    levelUp_->SetPrice();
    levelUp_->SetVerb(next ? "adbuff_levelup" : "all_max");
    levelUp_->SetBadge(canLevelUp);
    // Tells the player why the button is locked: the highest level is reached, or the boost still
    // has to grow.
    if (!canLevelUp) levelUp_->SetLockReason(GetText(next ? "adbuff_grows" : "all_max"));
}

void BoostCard::ShowTime(int boost) {
    const bool isRunning = IsBoostRunning(boost), isPermanent = PlayData->adRemove;
    const int seconds = boosts.state->adTimer.at(size_t(boost));
    timeDisplay_->SetActive(isRunning || isPermanent);
    clock_->SetActive(!isPermanent);
    forever_->SetActive(isPermanent);
    // Minutes don't wrap at an hour: 125 seconds give 02:05, and 3725 seconds give 62:05.
    remainingTime_->SetText(isPermanent ? "" : fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    // This is the exact opposite of the condition for `timeDisplay_`, so the button and the time
    // never show together.
    watchAd_->object->SetActive(!isRunning && !isPermanent);
    watchAd_->SetPrice(Pictures::FindSprite("ui/ad"),
                       Text::Format(GetText("adbuff_minutes"), BoostRules::SecondsPerAd / 60));
}
