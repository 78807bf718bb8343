/*
 * Draws an icon with a ring, a short time and a dot for each boost. Bind finds the icons and sets
 * their pictures once, in the order of BoostLooks. Draw reads the timers and levels from the store
 * on each call, so the icons keep no state of their own.
 */
#include "liveops/boosts/boost_icons.h"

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
#include "ui/kit/part_of.h"

REGISTER_COMPONENT(BoostIcons)

using namespace DataHandler;

namespace {

constexpr float InactiveAlpha = 0.55f;

// Whole minutes are rounded down: 59 shows seconds, and 119 shows one minute.
std::string ShortTimeText(int seconds) {
    return seconds < 60 ? FormatString::TextSeconds(seconds)
                        : Text::Format(LocalizationText::GetText("adbuff_minutes_short"), seconds / 60);
}

}  // namespace

void BoostIcons::Bind(Binder& bind) {
    icons_.resize(BoostLooks.size());
    // The last statement of the loop raises the counter, so code that needs this icon's index must
    // come before it.
    for (size_t boost = 0; Object * &icon : icons_) {
        bind.Part("[" + std::to_string(boost) + "]", icon);
        PartOf<Image>(PartOf(*icon, "disc"), "icon")
            .SetSprite(Pictures::FindSprite(BoostLooks[boost++].icon));
    }
}

void BoostIcons::Draw() {
    for (int boost = 0; Object * icon : icons_) {
        const int seconds = boosts.state->adTimer.at(size_t(boost));
        // Permanent boosts also count as running, because BoostClock keeps their time full.
        const bool isRunning = IsBoostRunning(boost), isPermanent = PlayData->adRemove;
        Object& disc = PartOf(*icon, "disc");
        // The cast comes before the division, because a division of whole numbers would give 0
        // until the time is full. With a quarter of the time left, the ring is filled to 0.25.
        PartOf<Image>(disc, "ring").fillFraction = isRunning ? float(seconds) / BoostRules::SecondsPerAd : 0;
        PartOf<Image>(disc, "icon").color.a = isRunning ? 1 : InactiveAlpha;
        PartOf(disc, "film").SetActive(!isRunning);
        PartOf(disc, "dot").SetActive(CanLevelUpBoost(boost++));
        PartOf(*icon, "forever").SetActive(isPermanent);
        PartOf<Label>(*icon, "timeText").SetText(isRunning && !isPermanent ? ShortTimeText(seconds) : "");
    }
}
