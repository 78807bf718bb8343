#pragma once

#include <vector>

#include "data/records/ranking.h"
#include "ui/plan/rank_row.h"

// Makes rows of the arcade's ranking lists.
namespace ArcadeRanking {

RankEntry Entry(const dRankB& row);
std::vector<RankEntry> Entries(const std::vector<dRankB>& rows);

}  // namespace ArcadeRanking
