#include "data/rules/gold_lines.h"

#include <algorithm>

#include "data/records/char_stats.h"

namespace {

constexpr int FirstOfRates = int(eGoldEnhanceType::Pierce);
constexpr int Renumbered = 10;  // added to the ids of these lines
constexpr int LevelsForOne = 5;

nIdLv OfToday(nIdLv row) {
    if (row.sid >= FirstOfRates + Renumbered) return {row.sid - Renumbered, row.lv};
    if (row.sid >= FirstOfRates && row.lv > 1) row.lv = (row.lv - 1) * LevelsForOne + 1;
    return row;
}

}  // namespace

// Where a player has both, his levels of today began with the older ones and are never lower.
std::vector<nIdLv> GoldLines::FromStored(const std::vector<nIdLv>& stored) {
    std::vector<nIdLv> levels;
    for (const nIdLv& row : stored) {
        const nIdLv today = OfToday(row);
        const auto known = std::ranges::find(levels, today.sid, &nIdLv::sid);
        if (known == levels.end())
            levels.push_back(today);
        else
            known->lv = std::max(known->lv, today.lv);
    }
    return levels;
}

std::vector<nIdLv> GoldLines::ToStored(std::vector<nIdLv> levels) {
    for (nIdLv& row : levels)
        if (row.sid >= FirstOfRates) row.sid += Renumbered;
    return levels;
}
