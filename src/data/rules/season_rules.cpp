#include "data/rules/season_rules.h"

#include <algorithm>

#include "data/rules/game_calendar.h"

bool SeasonRules::IsOver(DateTime now) {
    // A season ends hours before its week does.
    return now >= GameCalendar::SeasonEnd(now).AddMinutes(GracePeriodMinutes);
}

int SeasonRules::Percentile(int rank, int count) {
    return count > 0 ? std::max(rank * 100 / count, 1) : 1;
}
