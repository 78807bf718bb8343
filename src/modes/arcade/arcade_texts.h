#pragma once

#include <vector>

#include "data/records/ranking.h"
#include "ui/plan/rank_row.h"

// What both tabs of the arcade tell alike.
namespace ArcadeTexts {

RankEntry Entry(const dRankB& row);
std::vector<RankEntry> Entries(const std::vector<dRankB>& rows);

}  // namespace ArcadeTexts
