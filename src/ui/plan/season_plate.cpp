/*
 * Follows the season through three phases: running, counting results, and waiting for the next
 * week. Shown starts a routine that draws the current phase, sleeps until NextChange, calls
 * onChange and draws again.
 */
#include "ui/plan/season_plate.h"

#include "core/time_utils.h"
#include "data/rules/season_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/widgets/countdown.h"

REGISTER_COMPONENT(SeasonPlate)

namespace {

DateTime ResultsTime() {
    return TimeUtils::SeasonEnd().AddMinutes(SeasonRules::GracePeriodMinutes);
}

}  // namespace

bool SeasonPlate::IsBetweenSeasons() {
    return TimeUtils::Now() >= TimeUtils::SeasonEnd();
}

DateTime SeasonPlate::NextChange() {
    // The times are in ascending order, so the first one still ahead is the next change.
    for (const DateTime change : {TimeUtils::SeasonEnd(), ResultsTime()})
        if (TimeUtils::Now() < change) return change;
    return TimeUtils::NextWeek();
}

void SeasonPlate::Bind(Binder& bind) {
    bind.Part("clock", countdown_);
    bind.Part("clock/label", caption_);
    bind.Part("counting", countingNote_);
}

void SeasonPlate::Shown() {
    KeepUpdated();
}

Routine SeasonPlate::KeepUpdated() {
    for (;;) {
        const bool betweenSeasons = IsBetweenSeasons(),
                   countingResults = betweenSeasons && TimeUtils::Now() < ResultsTime();
        // The clock and the counting note are never active together.
        countdown_->object->SetActive(!countingResults);
        countingNote_->SetActive(countingResults);
        caption_->SetKey(betweenSeasons ? "all_seasonnext" : "all_seasonend");
        if (!countingResults) countdown_->Show(NextChange());
        // Keeps the moment fixed during the wait. Calling NextChange in each test would move on to
        // the following change once this one was reached.
        const auto hasChanged = [change = NextChange()] { return TimeUtils::Now() >= change; };
        co_await Until(hasChanged);
        if (onChange) onChange();
    }
}
