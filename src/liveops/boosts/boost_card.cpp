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
#include "store/derived/texts.h"
#include "store/families/boosts.h"
#include "store/families/events.h"
#include "store/families/player.h"
#include "ui/kit/ink.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/now_next.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(BoostCard)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr const char* Resting = "ui/cardBlack";

}  // namespace

void BoostCard::Bind(Binder& bind) {
    bind.Part("ground", ground_);
    bind.Part("ground/rays", rays_);
    bind.Part("ground/picture", picture_);
    bind.Part("nameText", name_);
    bind.Part("levelText", level_);
    bind.Part("foot/effectText", effect_);
    bind.Part("foot/values", values_);
    bind.Part("foot/gauge", gauge_);
    bind.Part("foot/raise", raise_);
    bind.Part("foot/watch", watch_);
    bind.Part("foot/left", left_);
    bind.Part("foot/left/clock", clock_);
    bind.Part("foot/left/time", time_);
    bind.Part("foot/left/forever", forever_);
    const auto call = [](const std::function<void()>& event) {
        ButtonSound::Play();
        event();
    };
    bind.On("Raise", [this, call](const HandlerValue&) { call(onRaise); });
    bind.On("Watch", [this, call](const HandlerValue&) { call(onWatch); });
}

void BoostCard::Show(int boost) {
    const BoostLook& look = BoostLooks.at(size_t(boost));
    const bool isRunning = BoostRuns(boost) || PlayData->adRemove;
    name_->SetKey(look.title);
    effect_->SetKey(look.effect);
    ground_->SetSprite(isRunning ? look.ground : Resting);
    picture_->SetSprite(look.picture);
    picture_->color = isRunning ? Ink::Plain : Color::Hex(0xa4a0bc);
    rays_->SetActive(isRunning);
    ShowLevel(boost);
    ShowTime(boost);
}

void BoostCard::ShowLevel(int boost) {
    const BoostRules::Boost& rules = BoostRules::All.at(size_t(boost));
    const cAdBuffLevel& state = *events.adBuffs;
    const int level = state.*rules.level, experience = state.*rules.experience;
    const dAdBuff &current = GetAdBuffLevel(level), *next = BoostRules::NextLevel(events.adBuffLevels, level);
    const auto text = [&rules](const dAdBuff& row) {
        return "+" + FormatString::TextEffectValue(rules.effect, row.*rules.value);
    };
    level_->SetText(FormatString::TextLevel(level));
    values_->Set(text(current), next ? text(*next) : std::string());
    if (next)
        gauge_->SetCount(experience - current.exp, next->exp - current.exp);
    else
        gauge_->SetMax();
    const bool canLevelUp = BoostCanRise(boost);
    raise_->Offer();
    raise_->SetVerb(next ? "adbuff_levelup" : "all_max");
    raise_->SetBadge(canLevelUp);
    if (!canLevelUp) raise_->Refuse(GetText(next ? "adbuff_grows" : "all_max"));
}

void BoostCard::ShowTime(int boost) {
    const bool isRunning = BoostRuns(boost), isPermanent = PlayData->adRemove;
    const int seconds = events.adBuffs->adTimer.at(size_t(boost));
    left_->SetActive(isRunning || isPermanent);
    clock_->SetActive(!isPermanent);
    forever_->SetActive(isPermanent);
    time_->SetText(isPermanent ? "" : fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    watch_->object->SetActive(!isRunning && !isPermanent);
    watch_->Offer(Pictures::Named("ui/ad"),
                  Text::Format(GetText("adbuff_minutes"), BoostRules::SecondsAFilm / 60));
}
