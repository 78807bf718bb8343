/*
 * Keeps a row of boost signs in step with the store. Bind collects one sign for each entry of
 * BoostLooks, and Draw sets each part of a sign anew from the boost's timer. A sign therefore
 * needs no memory of whether its boost ran a second ago.
 */
#include "liveops/boosts/boost_signs.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/boost_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/boosts/boost_look.h"
#include "store/families/boosts.h"
#include "store/families/events.h"
#include "store/families/player.h"
#include "ui/kit/part_of.h"

REGISTER_COMPONENT(BoostSigns)

using namespace DataHandler;

namespace {

constexpr float RestingAlpha = 0.55f;

std::string TextShort(int seconds) {
    // The division drops the rest, so 150 seconds count as two minutes.
    return seconds < 60 ? FormatString::TextSeconds(seconds)
                        : Text::Format(LocalizationText::GetText("adbuff_minutes_short"), seconds / 60);
}

}  // namespace

void BoostSigns::Bind(Binder& bind) {
    // The slots must exist before the loop, which binds the child "[0]" to the first, "[1]" to the
    // second and so on.
    signs_.resize(BoostLooks.size());
    for (size_t boost = 0; Object * &sign : signs_) {
        bind.Part("[" + std::to_string(boost) + "]", sign);
        PartOf<Image>(PartOf(*sign, "disc"), "icon").SetSprite(Pictures::Named(BoostLooks[boost++].icon));
    }
}

void BoostSigns::Draw() {
    for (int boost = 0; Object * sign : signs_) {
        // The signs and the timers share one index, and at() throws if there are more signs than
        // timers.
        const int seconds = events.adBuffs->adTimer.at(size_t(boost));
        const bool isRunning = BoostRuns(boost), isPermanent = PlayData->adRemove;
        Object& disc = PartOf(*sign, "disc");
        PartOf<Image>(disc, "ring").amount = isRunning ? float(seconds) / BoostRules::SecondsAFilm : 0;
        PartOf<Image>(disc, "icon").color.a = isRunning ? 1 : RestingAlpha;
        PartOf(disc, "film").SetActive(!isRunning);
        // Moves on to the next boost, so this must stay the last use of the index.
        PartOf(disc, "dot").SetActive(BoostCanRise(boost++));
        PartOf(*sign, "forever").SetActive(isPermanent);
        PartOf<Label>(*sign, "timeText").SetText(isRunning && !isPermanent ? TextShort(seconds) : "");
    }
}
