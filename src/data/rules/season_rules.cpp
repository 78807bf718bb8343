#include "data/rules/season_rules.h"

#include <algorithm>

#include "data/rules/game_calendar.h"

bool SeasonRules::IsOver(DateTime now) {
    constexpr double lateMinutes = 3;
    return now >= GameCalendar::SeasonEnd(now).AddMinutes(lateMinutes);
}

int SeasonRules::Percentile(int rank, int count) {
    return count > 0 ? std::max(rank * 100 / count, 1) : 1;
}
