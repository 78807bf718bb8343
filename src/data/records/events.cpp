/*
 * Parses a time of day such as "01:30:00" into the time since midnight, here 5400 seconds, for
 * both ends of an event's daily hours.
 */
#include "data/records/events.h"

#include "engine/base/text.h"

static std::optional<TimeSpan> TimeOfDay(std::string_view text) {
    auto parts = Text::Split(text, ':');
    int h, m, s;
    // The count is checked first, so the three parts exist when they are read.
    if (parts.size() != 3 || !Text::ToInt(parts[0], h) || !Text::ToInt(parts[1], m) ||
        !Text::ToInt(parts[2], s))
        return {};
    return TimeSpan::Seconds(h * 3600.0 + m * 60.0 + s);
}

std::optional<TimeSpan> dEvent::DailyStart() const {
    return TimeOfDay(startTime);
}

std::optional<TimeSpan> dEvent::DailyEnd() const {
    return TimeOfDay(endTime);
}
