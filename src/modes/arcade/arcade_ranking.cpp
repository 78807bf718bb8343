/*
 * Turns ranking records into the entries that a ranking list draws, with the score already
 * formatted, and tells how long a ranking loaded now may be shown.
 */
#include "modes/arcade/arcade_ranking.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/derived/arcade_score.h"
#include "store/families/player.h"
#include "ui/plan/season_plate.h"

RankEntry ArcadeRanking::Entry(const dRankB& row) {
    return {.rank = row.rank,
            .player = PlayerSummary::Of(row.userCode, row.playerName, row.playerIcon, row.playerLv),
            .points = FormatString::TextScore(row.playPoint)};
}

RankEntry ArcadeRanking::OwnEntry(const dRankB& row) {
    const auto& player = *DataHandler::PlayData;
    RankEntry entry = Entry(row);
    entry.player = PlayerSummary::Of(player.userCode, player.playerName, player.playerIcon, player.playerLv);
    return entry;
}

std::vector<RankEntry> ArcadeRanking::Entries(const std::vector<dRankB>& rows) {
    std::vector<RankEntry> entries;
    for (const dRankB& row : rows) entries.push_back(Entry(row));
    return entries;
}

// The earlier time wins. If the season changes in 2 minutes, the ranking is stale in 2 minutes; if
// it changes in an hour, in 5 minutes.
DateTime ArcadeRanking::StaleAt() {
    constexpr double cacheMinutes = 5;
    return std::min(TimeUtils::Now().AddMinutes(cacheMinutes), SeasonPlate::NextChange());
}
