#include "ui/plan/season_plate.h"

#include "core/time_utils.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/widgets/countdown.h"

REGISTER_COMPONENT(SeasonPlate)

bool SeasonPlate::Counting() {
    return TimeUtils::Now() >= TimeUtils::NextSeason();
}

DateTime SeasonPlate::NextTurn() {
    return Counting() ? TimeUtils::NextWeek() : TimeUtils::NextSeason();
}

void SeasonPlate::Bind(Binder& bind) {
    bind.Part("ends", ends_);
    bind.Part("counting", counting_);
}

void SeasonPlate::Shown() {
    Follow();
}

Routine SeasonPlate::Follow() {
    for (;;) {
        const bool counting = Counting();
        ends_->object->SetActive(!counting);
        counting_->SetActive(counting);
        if (!counting) ends_->Show(TimeUtils::NextSeason());
        const auto turned = [turn = NextTurn()] { return TimeUtils::Now() >= turn; };
        co_await Until(turned);
        if (const auto turn = onTurn) turn();
    }
}
