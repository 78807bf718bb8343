#include "data/rules/season_rules.h"

#include "data/rules/game_calendar.h"

bool SeasonRules::IsOver(DateTime now) {
    constexpr double lateMinutes = 3;
    return now >= GameCalendar::SeasonEnd(now).AddMinutes(lateMinutes);
}

const dRankRew* SeasonRules::BandOf(const std::vector<dRankRew>& bands, int rank, int count) {
    if (rank < 1) return nullptr;
    for (const dRankRew& band : bands)
        if (band.isPercent ? rank * 100 <= band.maxRank * count : rank <= band.maxRank) return &band;
    return nullptr;
}
