#pragma once

#include <vector>

#include "data/records/ranking.h"
#include "engine/base/date_time.h"
#include "ui/plan/rank_row.h"

// Makes rows of the arcade's ranking lists.
namespace ArcadeRanking {

RankEntry Entry(const dRankB& row);
RankEntry OwnEntry(const dRankB& row);  // The player's. It shows his current name, icon and level.
std::vector<RankEntry> Entries(const std::vector<dRankB>& rows);
// Returns when a ranking that is loaded now has to be loaded again: after some minutes, or when the season
// changes.
DateTime StaleAt();

}  // namespace ArcadeRanking
