#include "data/rules/season_rules.h"

#include <algorithm>

#include "data/rules/game_calendar.h"

bool SeasonRules::IsOver(DateTime now) {
    // SeasonEnd still returns the end of this season until the next one begins, hours later.
    return now >= GameCalendar::SeasonEnd(now).AddMinutes(GracePeriodMinutes);
}

int SeasonRules::Percentile(int rank, int count) {
    return count > 0 ? std::max(rank * 100 / count, 1) : 1;
}
