#include "ui/plan/season_plate.h"

#include "core/time_utils.h"
#include "data/rules/season_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/widgets/countdown.h"

REGISTER_COMPONENT(SeasonPlate)

namespace {

DateTime ResultsAt() {
    return TimeUtils::NextSeason().AddMinutes(SeasonRules::MinutesOfCounting);
}

}  // namespace

bool SeasonPlate::Pausing() {
    return TimeUtils::Now() >= TimeUtils::NextSeason();
}

DateTime SeasonPlate::NextTurn() {
    for (const DateTime change : {TimeUtils::NextSeason(), ResultsAt()})
        if (TimeUtils::Now() < change) return change;
    return TimeUtils::NextWeek();
}

void SeasonPlate::Bind(Binder& bind) {
    bind.Part("clock", clock_);
    bind.Part("clock/label", caption_);
    bind.Part("counting", counting_);
}

void SeasonPlate::Shown() {
    Follow();
}

Routine SeasonPlate::Follow() {
    for (;;) {
        const bool betweenSeasons = Pausing(), counting = betweenSeasons && TimeUtils::Now() < ResultsAt();
        clock_->object->SetActive(!counting);
        counting_->SetActive(counting);
        caption_->SetKey(betweenSeasons ? "all_seasonnext" : "all_seasonend");
        if (!counting) clock_->Show(NextTurn());
        const auto hasChanged = [change = NextTurn()] { return TimeUtils::Now() >= change; };
        co_await Until(hasChanged);
    }
}
