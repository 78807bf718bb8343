#include "data/rules/gold_lines.h"

#include <algorithm>
#include <climits>
#include <cstdint>

#include "data/records/char_stats.h"

namespace {

constexpr int FirstRenumbered = int(eGoldEnhanceType::CrtRate);
constexpr int NewNumbers = 10;          // from the old ones on
constexpr int64_t Steps[] = {10, 100};  // for an old one of critical chance and critical damage

nIdLv OfToday(const nIdLv& row) {
    if (row.sid >= FirstRenumbered + NewNumbers) return {row.sid - NewNumbers, row.lv};
    const int line = row.sid - FirstRenumbered;
    if (line < 0 || line >= std::ssize(Steps) || row.lv < 1) return row;
    return {row.sid, int(std::min<int64_t>((row.lv - 1) * Steps[line] + 1, INT_MAX))};
}

}  // namespace

// Where a player has both, his levels of today began with the old ones and are never lower.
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
        if (row.sid >= FirstRenumbered) row.sid += NewNumbers;
    return levels;
}
