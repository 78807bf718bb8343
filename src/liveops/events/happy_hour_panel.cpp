/*
 * Fills three bonus cards and the daily hours from the Happy Hour event's row.
 */
#include "liveops/events/happy_hour_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/rules/rates.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "store/families/events.h"

namespace {

// Converts a time of day from the schedules' UTC+9 clock to the player's own clock.
std::string PlayerTimeText(TimeSpan scheduled) {
    // The offset is how far the schedule's clock is ahead of the player's. For a player at UTC+1
    // it is 8 hours, so 20:00 becomes 12:00. Only the time of day is printed, so a result on the
    // day before does no harm.
    const DateTime today = TimeUtils::ScheduleNow().Date();
    const TimeSpan scheduleOffset = TimeUtils::ToScheduleTime(today) - today;
    return FormatString::TextClockTime(today + scheduled - scheduleOffset);
}

}  // namespace

void HappyHourPanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    // In the order of scale1 to scale3, which Draw relies on.
    constexpr const char* cards[] = {"gold", "experience", "boxes"};
    for (size_t i = 0; i < factors_.size(); ++i)
        bind.Part(Path(std::string("cards/") + cards[i] + "/factor"), factors_[i]);
    bind.Part(Path("hours/time"), hours_);
}

void HappyHourPanel::Draw() {
    const dEvent* event = DataHandler::GetEventByKind(kind);
    if (!event) return;
    const int bonuses[] = {event->scale1, event->scale2, event->scale3};
    // The scales are additions to the normal rate: 0 gives ×1, and a scale equal to FullRate gives
    // ×2.
    for (size_t index = 0; index < factors_.size(); ++index)
        factors_[index]->SetText(Text::Format("×{0}", (float(bonuses[index]) + FullRate) / FullRate));
    hours_->SetText(Text::Format(LocalizationText::GetText("time_range"), PlayerTimeText(event->startTime),
                                 PlayerTimeText(event->endTime)));
}
